#include "core/save/season_models.h"

#include "engine/scene/now.h"

namespace core {

CurrentSeasonEventModel::CurrentSeasonEventModel(const SeasonEventInfo& info) : seasonId(info.seasonId)
{
    Update(info);
}

void CurrentSeasonEventModel::Update(const SeasonEventInfo& info)
{
    serverConfirmedRunning = info.active;
    bundleId = info.bundleId;
    startTimeUtc = info.startTimeUtc;
    endTimeUtc = info.endTimeUtc;
    minVersion = info.minVersion;
    seasonPassId = info.seasonPassId;
}

bool CurrentSeasonEventModel::IsSeasonRunningLocal() const
{
    const engine::DateTime now = engine::UtcNow();
    return startTimeUtc < now && now < endTimeUtc && !expired;
}

HistorySeasonEventModel::HistorySeasonEventModel(const CurrentSeasonEventModel& season,
                                                 const foundation::Number& current,
                                                 const foundation::Number& total)
    : seasonId(season.seasonId),
      seasonNameLocalizationTag(season.seasonNameLocalizationTag),
      hasSeasonPass(season.hasSeasonPass),
      rocketsLaunched(season.rocketsLaunched),
      totalWorkAreaLevel(season.totalWorkAreaLevel),
      currentCurrency(current),
      totalCurrency(total),
      seasonJoinDate(season.seasonJoinDate)
{
}

} // namespace core
