#include "game/online.h"

#include "core/save/game_save_file.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "engine/app/crash_reporter.h"
#include "engine/app/frame_loop.h"
#include "engine/data/file.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"
#include "engine/ui/touch.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"
#include "production/crews/base_work_area.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "services/analytics/events.h"
#include "shop/iap_manager.h"

#include <algorithm>
#include <chrono>
#include <utility>

namespace game {

namespace {

void Backup(const char* occasion)
{
    if (auto* cloudSave = core::Find<services::CloudSave>()) {
        cloudSave->Backup(occasion);
    }
}

/// The next save may be minutes away.
void BackupNow(const char* occasion)
{
    Backup(occasion);
    core::GameSession::Current()->Save(true);
}

} // namespace

Online::Online(const std::string& address)
    : server(address),
      account(server, engine::DataFolder() / "account.key"),
      cloudSave(server, account,
                {.isReady = IsReady,
                 .play =
                     [](std::shared_ptr<core::GameSaveFile> save) {
                         core::ApplicationSession::Current()->ReloadWithNewSave(std::move(save));
                     }}),
      events(server, account)
{
    core::Persistence::SetUpload([this](bool urgent) { cloudSave.Upload(urgent); });
    account.OnStateChange.Always([this](services::User::State state) {
        if (state == services::User::State::SignedIn) {
            engine::CrashReporter::SetMetadata("user_id", account.Id());
            services::Analytics::Login();
        }
    });
    lastTouch = engine::RealNow();
    touching = engine::input::Touches::Get().OnBegin.Subscribe([this] { FollowPlayer(); });
    Carry(foundation::CoroutineRunner::Instance().StartCoroutine(cloudSave.Run()),
          [this] { return cloudSave.IsBusy(); });
    Carry(foundation::CoroutineRunner::Instance().StartCoroutine(events.Run()), [] { return false; });
}

Online::~Online()
{
    core::Persistence::SetUpload({});
    resting.Stop();
    for (Work& each : work) {
        each.routine.Stop();
    }
}

// A window that stays open doesn't tell when the player goes to another device, nor when he is back. Then a
// newer save is looked for before his touch does anything, or that would count as a game of its own.
void Online::FollowPlayer()
{
    constexpr double absence = 30; // then he may have played there
    const double now = engine::RealNow();
    if (now >= std::exchange(lastTouch, now) + absence) {
        cloudSave.LookAgain();
    }
    resting.Stop();
    resting = foundation::CoroutineRunner::Instance().StartCoroutine([]() -> engine::Routine {
        constexpr engine::RealSeconds rest{15}; // then he may be on his way there
        co_await rest;
        co_await engine::Until{[] { return IsReady() && engine::input::Touches::Get().All().empty(); }};
        core::GameSession::Current()->Save(true);
    }());
}

void Online::Leave()
{
    resting.Stop();
    cloudSave.Hurry();
    events.Hurry();
    GoOn();
}

void Online::GoOn()
{
    engine::Scheduler& routines = engine::World::Current().Routines();
    while (std::ranges::any_of(work, [&](const Work& each) { return routines.Poll(each.routine); })) {
    }
}

void Online::Finish()
{
    constexpr std::chrono::seconds longestWait{2};
    const auto end = std::chrono::steady_clock::now() + longestWait;
    do {
        GoOn();
    } while (std::ranges::any_of(work, [](const Work& each) { return each.isBusy(); }) &&
             std::chrono::steady_clock::now() < end && engine::LetOthersWork());
}

bool Online::IsReady()
{
    const auto* connection = core::Find<foundation::ConnectionVerifier>();
    return core::GameSession::Current() && connection && connection->HasConnection();
}

engine::Subscriptions Online::KeepBackups(core::GameSession& session)
{
    engine::Subscriptions subscriptions;
    subscriptions += session.OnHangarUnlocked.Subscribe([](core::HangarId hangar) {
        if (hangar > core::HangarId::SecondHangar) {
            BackupNow("HangarUnlock");
        }
    });
    subscriptions += session.Get<production::MissionEvents>().OnWorkAreaUnlocked.Subscribe(
        [](production::BaseWorkArea& area) {
            if (area.Mission().info->HangarId().IsSeasonal() &&
                area.Workstation() == core::Workstation::Platform) {
                BackupNow("SeasonAdvance");
            }
        });
    subscriptions +=
        session.Get<shop::IAPManager>().OnIAPBought.Subscribe([](const std::string&) { Backup("IAP"); });
    return subscriptions;
}

} // namespace game
