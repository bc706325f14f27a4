#include "game/event_reporting.h"

#include "boosts/idle_reward_manager.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/game_context.h"
#include "foundation/data/enum.h"
#include "foundation/settings/tuning.h"
#include "production/areas/base_work_area.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "services/analytics/events.h"
#include "services/play_statistics.h"

#include <algorithm>

namespace game {

using namespace services;

engine::Subscriptions ReportEvents(core::GameSession& session)
{
    economy::GameContext& economy = economy::Context();
    economy.hardCurrencyEarned = Analytics::HardCurrencyEarned;
    economy.hardCurrencySpent = Analytics::HardCurrencySpent;
    economy.adCurrencyEarned = Analytics::AdCurrencyEarned;
    economy.itemEarned = Analytics::ItemEarned;
    economy.itemConsumed = Analytics::ItemConsumed;

    engine::Subscriptions subscriptions;
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe(
        [](bool paused) { Analytics::FocusChange(!paused); });
    subscriptions += session.OnRocketLaunched.Subscribe([&session] {
        Analytics::PlayerProgression();
        const int launched = session.Model().totalRocketsLaunched;
        if (std::ranges::find(foundation::Settings::AnalyticsSettings::ANALYTICS_ROCKETS, launched) !=
            std::end(foundation::Settings::AnalyticsSettings::ANALYTICS_ROCKETS)) {
            Analytics::RocketsLaunched(launched);
        }
    });
    subscriptions += session.Get<production::MissionEvents>().OnWorkAreaUpgraded.Subscribe(
        [&session](production::BaseWorkArea& area, int levels) {
            if (!area.Mission().info->HangarId().IsSeasonal()) {
                session.Get<PlayStatistics>().UpgradeWorkArea(area.Workstation(), area.Level(), levels);
            }
        });
    boosts::IdleRewardManager& idle = session.Get<boosts::IdleRewardManager>();
    subscriptions +=
        idle.OnChoice.Subscribe([&idle](boosts::IdleRewardSource source, double idleTime, float multiplier) {
            Analytics::IdleReward(source != boosts::IdleRewardSource::None, foundation::EnumName(source),
                                  idleTime, multiplier, idle.offlineEarningsModifier);
        });
    return subscriptions;
}

} // namespace game
