#include "game/friends.h"

#include "boosts/production_rate.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/save/player_model.h"
#include "core/session.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/data/file.h"
#include "game/online.h"
#include "production/leaders/leader_manager.h"
#include "progression/achievements/achievement_manager.h"
#include "progression/missions/daily_mission_manager.h"
#include "progression/seasons/season_manager.h"
#include "services/play_statistics.h"

#include <algorithm>

namespace game {

namespace {

std::string PortraitFor(const std::string& id)
{
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(id);
    return item && item->Class() == economy::ItemClass::ProfilePortrait
               ? id
               : std::string(economy::ItemIds::DefaultPortrait);
}

void ChoosePortrait(const std::string& id)
{
    if (core::Get<economy::Player>().inventory.HasItem(id) && PortraitFor(id) == id) {
        core::Persistence::GetPlayer().customization.portraitId = id;
    }
}

std::vector<int> Achievements()
{
    std::vector<int> numbers;
    for (const progression::Achievement* reached : core::Get<progression::AchievementManager>().Reached()) {
        numbers.push_back(static_cast<int>(reached->id));
    }
    return numbers;
}

} // namespace

services::PlayerProgress OwnProgress()
{
    if (!core::GameSession::Current()) {
        return {};
    }
    core::GameSession& session = *core::GameSession::Current();
    const core::AnalyticsModel& counted = core::Get<services::PlayStatistics>().Model();
    const progression::SeasonStanding season = core::Get<progression::SeasonManager>().Standing();
    services::PlayerProgress progress{
        .lifetimeSoftCurrency = core::Get<economy::Player>().softCurrencyWallet.TotalEarned(),
        .hangarMax = session.HighestHangar(),
        .rocketsLaunched = session.Model().totalRocketsLaunched,
        .openedLootBoxCount = counted.cratesEarned,
        .researchCount = counted.researchesBought,
        .superWorkerCount = static_cast<int>(
            std::ranges::count_if(core::Get<production::SuperWorkerManager>().AllSuperWorkers(),
                                  [](const auto& leader) { return leader.second->IsUnlocked(); })),
        .workstationLevels = counted.workstationLevelSum,
        .missionsCompleted = core::Get<progression::DailyMissionManager>().Completed(),
        .portraitId = PortraitFor(core::Persistence::GetPlayer().customization.portraitId),
        .seasonStats = {season.seasonId, season.workAreaLevels}};
    for (const core::HangarId id : session.Model().availableHangars) {
        if (const core::GameInfo* hangar = session.Hangar(id)) {
            progress.production += boosts::GetProductionPerSecond(*hangar);
        }
    }
    return progress;
}

std::unique_ptr<services::Circle> MakePeople(services::Backend* server, services::Account* account)
{
    return std::make_unique<services::Circle>(services::Circle::Surroundings{.isReady = Online::IsReady,
                                                                             .progress = OwnProgress,
                                                                             .achievements = Achievements,
                                                                             .choosePortrait = ChoosePortrait,
                                                                             .portraitFor = PortraitFor},
                                              engine::DataFolder() / "socialCache.json", server, account);
}

} // namespace game
