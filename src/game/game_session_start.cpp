#include "boosts/actors/instant_boost_manager.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/idle_reward_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/save/game_save_file.h"
#include "core/save/persistence.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "game/event_reporting.h"
#include "game/game_session.h"
#include "game/hangar_session.h"
#include "game/migration/letters.h"
#include "game/mission_flow.h"
#include "game/new_game.h"
#include "game/online.h"
#include "game/reminders.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/build_goal.h"
#include "production/mission/mission_end.h"
#include "production/mission/mission_events.h"
#include "production/research/research_center.h"
#include "progression/achievements/achievement_manager.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "progression/missions/daily_mission_manager.h"
#include "progression/seasons/season_manager.h"
#include "screens/friends/friend_beyond.h"
#include "screens/idle_reward/idle_reward_ui.h"
#include "screens/review/review_prompt.h"
#include "screens/screens.h"
#include "screens/season/season_card.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/map_surprises.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/unlock_feedback.h"
#include "services/ads/ad_manager.h"
#include "services/cloud/backend.h"
#include "services/consent/app_tracking_transparency_model.h"
#include "services/play_statistics.h"
#include "services/reminders/reminder_manager.h"
#include "shop/battery_shop.h"
#include "shop/bundles.h"
#include "shop/fulfillment.h"
#include "shop/iap_manager.h"
#include "shop/leader_shop.h"
#include "shop/offers/offers_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/audio/audio_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/transitions/scene_transitions_ui.h"

#include <algorithm>
#include <stdexcept>

using economy::BalanceOf;

namespace game {

namespace {

/// Then what he doesn't need yet comes later. In control mode nobody waits, and all comes at once: the game
/// goes on alike, whether or not a picture has been made before.
bool IsPlayerWaiting()
{
    engine::Application& application = engine::Application::Current();
    return application.Interface() && !application.GetOptions().control;
}

} // namespace

GameSession::GameSession()
{
    context = &engine::Object::Create("GameSession", &engine::World::Current().Persistent());
    context->Add<foundation::CoroutineRunner>();
    for (const auto piece :
         {&GameSession::LoadModels, &GameSession::MakeProduction, &GameSession::MakeBoosts,
          &GameSession::MakeShop, &GameSession::MakeProgression, &GameSession::MakeManagers,
          &GameSession::MakeScreens, &GameSession::WakeHud, &GameSession::EnterLastHangar,
          &GameSession::CompleteInitialization, &GameSession::ReadMap, &GameSession::EnterStartingPlace}) {
        pieces.emplace_back([this, piece] { (this->*piece)(); });
    }
}

bool GameSession::BuildNext()
{
    const auto build = std::move(pieces.front());
    pieces.pop_front();
    build();
    return !pieces.empty();
}

void GameSession::LoadModels()
{
    model = &core::Persistence::GetGameSession();
    save = core::Persistence::SaveFile();

    PrepareNewGame(core::Persistence::GetPlayer(), *model);
    auto& playStatistics = Make<services::PlayStatistics>(core::Persistence::GetAnalytics());
    auto& player = Make<economy::Player>(core::Persistence::GetPlayer(), playStatistics);
    Put<economy::Wallets>(&player);
    Put(&player.inventory);
}

void GameSession::MakeProduction()
{
    auto& research = Make<production::ResearchCenter>(model->globalResearchModel);
    Make<production::HangarModifiersManager>(production::HangarModifiersManager::Sources{&research.Global()});
    auto& leaders = Make<production::SuperWorkerManager>(Get<economy::Player>().inventory);
    Make<production::CollectionCenter>(leaders);
    production::ProvideBuildGoals();
    Make<MissionFlow>(Make<production::MissionEvents>());
}

void GameSession::MakeBoosts()
{
    services::AdManager& ads = core::Get<services::AdManager>();
    auto& boosts = Make<boosts::IncomeBoostManager>(*model, *context->Get<foundation::CoroutineRunner>(),
                                                    [&ads] { return ads.IsShowing(); });
    auto& missions = Get<production::MissionEvents>();
    missions.OnObjectiveCompleted.Always([&boosts](core::ObjectiveStateEnum completed) {
        if (completed == core::ObjectiveStateEnum::RocketLaunchObjectiveState) {
            boosts.Rest(); // before the launch is saved
        }
    });
    missions.OnMissionStart.Always([&boosts] { boosts.GoOn(); });
    Make<boosts::IdleRewardManager>(ads, boosts);
    Make<boosts::IncidentManager>(*context->Get<foundation::CoroutineRunner>());
    MakeObject<boosts::InstantBoostManager>("InstantBoostManager");
    MakeObject<boosts::GiftManager>("GiftManager");
    Make<boosts::BoostRoulette>(model->boostRouletteModel, *context->Get<foundation::CoroutineRunner>());

    economy::GameContext& economy = economy::Context();
    economy.productionPerSecond = [this](core::HangarId hangar) {
        const core::GameInfo* info = Hangar(hangar);
        return info ? boosts::GetProductionPerSecond(*info) : foundation::Number::Zero;
    };
    economy.incomeMultiplier = [&boosts] { return boosts.TotalMultiplier(); };
    economy.activateGlobalBoost = [this](const economy::IncomeBoost& boost) {
        return Get<boosts::IncomeBoostManager>().ActivateGlobalBoost(boost);
    };
}

void GameSession::MakeShop()
{
    auto& bundles = Make<shop::BundleManager>(core::Persistence::GetPlayer().bundles);
    auto& iap = Make<shop::IAPManager>(core::Get<shop::IStore>(), core::Persistence::GetPlayer().iapModel,
                                       [this](std::function<void()> onDisk) {
                                           StampHangar();
                                           core::Persistence::Flush(true, std::move(onDisk));
                                       });
    shop::AddFulfillers(iap, bundles);
    Make<shop::BatteryShop>(model->offersModel.incomeBoostOfferModel);
    Make<shop::LeaderShop>(model->offersModel.superWorkerOfferModel);
    Make<shop::OffersManager>(model->offersModel);
}

void GameSession::MakeProgression()
{
    reporting = ReportEvents(*this);
    Make<progression::ArtifactObjectiveManager>(model->artifactResourceProgressModel);
    auto& deeds = Make<progression::Deeds>();
    Make<progression::DailyMissionManager>(core::Persistence::GetPlayer().missions, deeds);
    Make<progression::AchievementManager>(deeds);
    // A run by commands disturbs nobody.
    const engine::Options& options = engine::Application::Current().GetOptions();
    reminding = StartReminders(Make<services::ReminderManager>(
        options.control || options.headless ? nullptr : engine::DesktopNotifications("Cobaltline")));
    MendRocketCount();
    CalculateAvailableRegions();
    RefreshNextHangarToUnlock();
}

// A save may have lost the number; whoever owns a place had launched enough for it.
void GameSession::MendRocketCount()
{
    int least = 0;
    for (const core::HangarId hangar : model->availableHangars) {
        if (const economy::HangarBalance* place = BalanceOf(hangar).GetHangarBalance(hangar)) {
            least = std::max(least, place->rocketsToUnlock);
        }
    }
    if (model->totalRocketsLaunched < least) {
        engine::Log::Warning("[Save] {} rockets can't have opened these places; there were {} at least",
                             model->totalRocketsLaunched, least);
        model->totalRocketsLaunched = least;
    }
}

void GameSession::CalculateAvailableRegions()
{
    availableRegions.clear();
    for (const core::HangarId hangar : model->availableHangars) {
        if (const economy::HangarBalance* balance = BalanceOf(hangar).GetHangarBalance(hangar)) {
            availableRegions.insert(balance->regionId);
        }
    }
}

void GameSession::MakeManagers()
{
    auto& seasons = MakeObject<progression::SeasonManager>("Seasons");
    if (auto* server = core::Find<services::Backend>()) {
        seasons.source = progression::ServerSeasons(*server);
    }
    MakeObject<ui::AudioManager>("AudioManager").Setup(core::Get<foundation::GameSettings>());
    auto& guide = MakeObject<tutorial::TutorialManager>("TutorialManager");
    guide.Setup(model->tutorial);
    Put<core::TutorialProgress>(&guide);
    ui::PersistentUI& hud =
        *engine::ui::Templates::Make("ui/persistent_ui", context, false).Get<ui::PersistentUI>();
    Put(&hud);
    hud.Initialize();
    hud.BlackOverlay().SetActive(true);
    // Not hud.Find: a newcomer's first picture doesn't wait for it.
    Get<boosts::IdleRewardManager>().popup = [&hud, known = engine::Ref<ui::IdleRewardUI>()]() mutable {
        known = known ? known.Get() : hud.Owner().Find<ui::IdleRewardUI>();
        return known.Get();
    };
    engine::ui::Templates::Make("ui/feedback", context);
}

void GameSession::MakeScreens()
{
    auto& hud = Get<ui::PersistentUI>();
    const auto screens = ui::ScreenMakers(hud);
    pieces.emplace_front([this] { MakeMap(); });
    const bool isNewcomer = !core::Tutorial().IsStepComplete(core::TutorialStepId::GreetPlayerGalaxy);
    if (isNewcomer && IsPlayerWaiting()) {
        hud.SetUnmade(screens); // he waits for Orrin, and needs none of them for a while
    } else {
        pieces.insert(pieces.begin(), screens.begin(), screens.end());
    }
}

void GameSession::MakeMap()
{
    auto& map = MakeObject<ui::UniverseMap>("UniverseMap");
    map.OnBuild.Always([&map] {
        ui::SeasonCard::PlaceOn(map);
        ui::FriendBeyond::PlaceOn(map);
    });
    Make<ui::UnlockFeedback>(*this, map);
    Make<ui::MapSurprises>(map);
    Make<ui::ReviewPrompt>();
}

void GameSession::WakeHud()
{
    context->Get<foundation::CoroutineRunner>()->Start(ClockSessionTime());
    context->Get<foundation::CoroutineRunner>()->Start(Get<progression::DailyMissionManager>().FollowSlots());
    Get<ui::PersistentUI>().Owner().SetActive(true);
    needsScene = true;
}

void GameSession::EnterLastHangar()
{
    services::AdManager& ads = core::Get<services::AdManager>();
    ads.UpdateLocalAnalyticsInstance(Find<services::PlayStatistics>());
    if (Get<economy::Player>().inventory.HasItem(economy::ItemIds::NoAds)) {
        ads.SetDummyProvider();
    }
    ChangeGameContext(model->currentHangar);
    if (!activeHangar) {
        ChangeGameContext(core::HangarId::FirstHangar);
    }
    if (!activeHangar) {
        throw std::runtime_error("no hangar can be entered");
    }
}

void GameSession::CompleteInitialization()
{
    Get<progression::SeasonManager>().Begin(core::Persistence::GetSeasonEvent());
    // After the seasons: what they pay for a floor belongs into the save that is made of it.
    backups = Online::KeepBackups(*this);
    SaveMilestones();
    OnGameSessionInitialized();
    Get<shop::IAPManager>().Start();
    Get<shop::OffersManager>().Start();
    if (core::Tutorial().IsStepComplete(core::TutorialStepId::GreetPlayerGalaxy)) {
        core::Get<services::AppTrackingTransparencyModel>().Initialize();
    }
    ShowLetters(TakeLetters(save->model.id));
}

// What the player celebrates, he keeps: whatever happens a second later.
void GameSession::SaveMilestones()
{
    const auto keep = [this](const auto&...) { Save(); };
    milestones += OnHangarUnlocked.Subscribe(keep);
    milestones += Get<economy::Player>().rewards.OnDailyRewardObtained.Subscribe(keep);
    milestones += Get<production::ResearchCenter>().OnResearchUpgraded.Subscribe(keep);
    milestones += Get<progression::ArtifactObjectiveManager>().OnArtifactResourceUpgraded.Subscribe(keep);

    // These come in the middle of what they belong to, and in rows.
    const auto keepSoon = [this](const auto&...) { hasNews = true; };
    auto& leaders = Get<production::SuperWorkerManager>();
    milestones += Get<economy::Player>().inventory.OnLootBoxConsumed.Subscribe(keepSoon);
    milestones += leaders.OnSuperWorkerUpgraded.Subscribe(keepSoon);
    milestones += leaders.OnSuperWorkerSkillUpgraded.Subscribe(keepSoon);
    milestones += Get<progression::DailyMissionManager>().OnChange.Subscribe(keepSoon);
}

bool GameSession::StartsOnMap() const
{
    // Who has a choice makes it on the map; unless the hangar still shows him what his last rocket brought.
    const bool isGuidedThere = core::Tutorial().InProgress(core::TutorialStepId::GreetPlayerGalaxy) ||
                               core::Tutorial().InProgress(core::TutorialStepId::EnterFirstSpaceCenter);
    return isGuidedThere || (model->availableHangars.size() > 1 && !production::HasPayToTake());
}

void GameSession::ReadMap()
{
    if (StartsOnMap() && engine::Application::Current().Interface()) {
        const auto reads = ui::Galaxy::FirstReads();
        pieces.insert(pieces.begin(), reads.begin(), reads.end());
        pieces.emplace_front([this] { Get<ui::UniverseMap>().Galaxy(); });
    }
}

void GameSession::EnterStartingPlace()
{
    auto& hud = Get<ui::PersistentUI>();
    hud.BlackOverlay().SetActive(false);
    hud.Start(hud.MakeScreens());
    if (IsPlayerWaiting()) {
        hud.Start(ui::PrepareScreens(hud));
    }
    if (StartsOnMap()) {
        Get<ui::UniverseMap>().Open();
    } else {
        ui::SceneTransitionsUI::Reveal();
    }
}

} // namespace game
