#include "game/event_reporting.h"

#include "boosts/analytics.h"
#include "boosts/idle_reward_manager.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/analytics.h"
#include "economy/game_context.h"
#include "economy/player/player.h"
#include "foundation/settings/tuning.h"
#include "production/crews/base_work_area.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "production/research/research_center.h"
#include "progression/analytics.h"
#include "services/analytics/events.h"
#include "services/partners/measuring_partner.h"
#include "services/play_statistics.h"
#include "shop/iap_manager.h"

#include <algorithm>

namespace game {

engine::Subscriptions ReportEvents(core::GameSession& session)
{
    economy::GameContext& context = economy::Context();
    context.hardCurrencyEarned = economy::Analytics::HardCurrencyEarned;
    context.hardCurrencySpent = economy::Analytics::HardCurrencySpent;
    context.adCurrencyEarned = economy::Analytics::AdCurrencyEarned;
    context.itemEarned = economy::Analytics::ItemEarned;
    context.itemConsumed = economy::Analytics::ItemConsumed;

    engine::Subscriptions subscriptions;
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe(
        [](bool paused) { services::Analytics::FocusChange(!paused); });
    subscriptions += session.OnRocketLaunched.Subscribe([&session] {
        progression::Analytics::PlayerProgression();
        const int launched = session.Model().totalRocketsLaunched;
        if (std::ranges::find(foundation::Settings::AnalyticsSettings::AnalyticsRockets, launched) !=
            std::end(foundation::Settings::AnalyticsSettings::AnalyticsRockets)) {
            progression::Analytics::RocketsLaunched(launched);
        }
    });
    subscriptions += session.Get<production::MissionEvents>().OnWorkAreaUpgraded.Subscribe(
        [&session](production::BaseWorkArea& area, int levels) {
            if (!area.Mission().info->HangarId().IsSeasonal()) {
                session.Get<services::PlayStatistics>().UpgradeWorkArea(area.Workstation(), area.Level(),
                                                                        levels);
            }
        });
    subscriptions += session.Get<economy::Player>().rewards.OnDailyRewardObtained.Subscribe(
        progression::Analytics::LoginRewardClaimed);
    subscriptions +=
        session.Get<shop::IAPManager>().OnPaid.Subscribe([](const shop::Product& product, bool isRestored) {
            core::Get<services::MeasuringManager>().LogPurchase(product.id, product.price, isRestored);
        });
    boosts::IdleRewardManager& idle = session.Get<boosts::IdleRewardManager>();
    subscriptions +=
        idle.OnChoice.Subscribe([](boosts::IdleRewardSource source, double idleTime, float multiplier) {
            boosts::Analytics::IdleReward(source, idleTime, multiplier,
                                          production::GlobalBonus(core::ResearchId::OfflineEfficiency));
        });
    return subscriptions;
}

} // namespace game
