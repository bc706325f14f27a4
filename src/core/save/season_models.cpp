/*
 * Looks after the season being played and the ones that were closed. Close adds to the closed list
 * and limits how many finished ones stay, FindClosed and FindRunning look seasons up, and
 * TakeClosed hands one back and removes it. AfterRead moves the single closed season of an older
 * save into the list, and has to run before any lookup, since lookups see only the list.
 */
#include "core/save/season_models.h"

#include "engine/scene/now.h"

#include <algorithm>
#include <utility>

namespace core {

CurrentSeasonEventModel::CurrentSeasonEventModel(const SeasonEventInfo& info) : seasonId(info.seasonId)
{
    Update(info);
}

void CurrentSeasonEventModel::Update(const SeasonEventInfo& info)
{
    // The player's progress and the expired flag stay as they are.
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
    // Both ends are excluded: a season from 10:00 to 12:00 isn't running at 10:00 sharp.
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

void SeasonEventModel::Close(ClosedSeasonModel season)
{
    auto& all = closedSeasons ? *closedSeasons : closedSeasons.emplace();
    all.push_back(std::move(season));
    // The clock may be ahead: one that seems over for long can be today's.
    constexpr int keptAfterTheirEnd = 4;
    // The time is taken once, so that the count and the search below judge by the same moment.
    const auto isOver = [now = engine::UtcNow()](const ClosedSeasonModel& closed) {
        return closed.season->endTimeUtc <= now;
    };
    // With five over, the one nearest the front goes and four stay. Seasons still to end are
    // neither counted nor removed.
    if (std::ranges::count_if(all, isOver) > keptAfterTheirEnd) {
        all.erase(std::ranges::find_if(all, isOver));
    }
}

const ClosedSeasonModel* SeasonEventModel::FindClosed(const SeasonEventInfo& season) const
{
    if (!closedSeasons) {
        return nullptr;
    }
    const auto found =
        std::ranges::find_if(*closedSeasons, [&](const auto& closed) { return closed.season->Is(season); });
    // The pointer leads into the list and is good only until Close or TakeClosed changes it.
    return found != closedSeasons->end() ? &*found : nullptr;
}

const CurrentSeasonEventModel* SeasonEventModel::FindRunning() const
{
    // The current season comes first, but only if the player has joined it or has its pass. Closed
    // ones are judged by time and the expired flag alone.
    if (current->IsWorthKeeping() && current->IsSeasonRunningLocal()) {
        return current.get();
    }
    if (closedSeasons) {
        for (const ClosedSeasonModel& closed : *closedSeasons) {
            if (closed.season->IsSeasonRunningLocal()) {
                return closed.season.get();
            }
        }
    }
    return nullptr;
}

std::optional<ClosedSeasonModel> SeasonEventModel::TakeClosed(const SeasonEventInfo& season)
{
    const ClosedSeasonModel* found = FindClosed(season);
    if (!found) {
        return std::nullopt;
    }
    // Copied before the erase, which would leave the pointer on another element or past the end.
    // The copy shares the season and hangar records.
    std::optional taken(*found);
    // The distance from the start is the index: 2 for the third entry.
    closedSeasons->erase(closedSeasons->begin() + (found - closedSeasons->data()));
    return taken;
}

void SeasonEventModel::AfterRead()
{
    if (onlyClosed) {
        // Emptied as it is moved, so the season isn't added twice.
        Close(*std::exchange(onlyClosed, std::nullopt));
    }
}

} // namespace core
