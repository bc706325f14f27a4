#include "core/save/game_save_file.h"
#include "core/save/persistence.h"
#include "core/save/persistence_file_manager.h"
#include "core/session.h"
#include "devtools/options/frame_counter.h"
#include "devtools/options/groups.h"
#include "economy/player/player.h"
#include "economy/tables/database_assets.h"
#include "engine/app/application.h"
#include "engine/data/preferences.h"
#include "engine/scene/now.h"
#include "engine/ui/anchors.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/templates.h"
#include "game/loading_scene.h"
#include "services/ads/ad_manager.h"
#include "services/cloud/cloud_save.h"
#include "services/play_statistics.h"
#include "services/remote_config/remote_config_manager.h"
#include "ui/widgets/toggle_group.h"

#include <SDL_video.h>
#include <fmt/format.h>

#include <cstdlib>
#include <stdexcept>

namespace devtools {

namespace {

std::string StateFile(double number)
{
    return fmt::format("SaveState{:02}.json", static_cast<int>(number));
}

void SaveState(double number)
{
    core::GameSession::Current()->Save();
    core::PersistenceFileManager::Write(StateFile(number), *core::Persistence::SaveFile());
}

void LoadState(double number)
{
    auto save = core::PersistenceFileManager::Exists(StateFile(number))
                    ? core::PersistenceFileManager::Load(StateFile(number)).save
                    : nullptr;
    if (!save) {
        throw std::invalid_argument("nothing has been saved there");
    }
    core::ApplicationSession::Current()->ReloadWithNewSave(std::move(save));
}

/// As a new installation would start; only the kept states stay.
void StartAnew()
{
    engine::PlayerPreferences().DeleteAll();
    engine::PlayerPreferences().Commit();
    core::ApplicationSession::Current()->ReloadWithNewSave(nullptr);
}

void ShowAd()
{
    economy::Player::Current().EarnAdCurrency(5, economy::AdSource::Hack);
    core::Get<services::AdManager>().ShowRewardedAd(services::AdType::Rewarded, "Other", [] {});
}

/// What there is only in a game with a server.
template <typename T>
T& Online()
{
    if (T* service = core::Find<T>()) {
        return *service;
    }
    throw std::invalid_argument("this game plays without a server");
}

void UploadSave()
{
    core::GameSession::Current()->Save(true);
    Online<services::CloudSave>().Hurry();
}

core::RewardsModel& Calendar()
{
    return core::Persistence::GetPlayer().rewards;
}

void AllowDailyReward()
{
    Calendar().nextDailyRewardTime = engine::UtcNow().AddDays(-1);
}

void ResetDailyRewards()
{
    Calendar().dailyRewardIndex = 0;
    AllowDailyReward();
}

/// Shows in the version from the next start on. Which server the game plays with, its command line says.
Number Staging()
{
    constexpr auto key = game::LoadingScene::StagingKey;
    const auto set = [](double isStaging) {
        engine::PlayerPreferences().SetInt(key, isStaging != 0);
        engine::PlayerPreferences().Commit();
    };
    return {[] { return engine::PlayerPreferences().GetInt(key); }, set, 0, 1};
}

/// Leaves what is only looked at. The rest would act on things that its own screen has never told it.
void Still(engine::Object& element)
{
    for (engine::Component* each : element.FindAll<engine::Component>()) {
        const bool isLook = dynamic_cast<engine::ui::Rect*>(each) || dynamic_cast<engine::ui::Part*>(each) ||
                            dynamic_cast<ui::ToggleGroup*>(each);
        if (!isLook || dynamic_cast<engine::ui::WorldSpaceAnchor*>(each)) {
            each->Owner().Remove(*each);
        }
    }
}

/// Over everything, to look at it, in place of the one before, until its cross is touched. Only those made
/// for developers can be played with.
void ShowTemplate(const std::string& path)
{
    static engine::Ref<engine::Object> shown;
    if (shown) {
        shown->Destroy();
    }
    if (path.empty()) {
        return;
    }
    engine::Object& made = engine::ui::Templates::Make(path, nullptr, false);
    shown = made;
    if (!path.starts_with("dev/")) {
        Still(made);
    }
    if (!made.Get<engine::ui::Canvas>()) {
        shown = engine::ui::Rect::Create("ShownTemplate", nullptr, false).Owner();
        shown->Add<engine::ui::Canvas>();
        made.SetParent(shown.Get());
        made.SetActive(true);
    }
    engine::ui::Templates::Make("ui/developer/close", shown.Get())
        .Get<engine::ui::Button>()
        ->OnClick.Always([] { shown->Destroy(); });
    shown->Get<engine::ui::Canvas>()->SetOrder(1000);
    shown->SetActive(true);
}

} // namespace

OptionGroup Groups::DailyRewards()
{
    const auto last =
        static_cast<double>(economy::JsonDatabase<economy::DailyRewardDatabase>().dailyRewards.size());
    return {
        "Daily rewards",
        {{"DailyRewardIndex",
          Number{[] { return static_cast<double>(Calendar().dailyRewardIndex); },
                 [](double index) { Calendar().dailyRewardIndex = static_cast<int>(index); }, 0, last - 1}},
         {"ResetDailyRewards", ResetDailyRewards},
         {"AdvanceDailyRewards", AllowDailyReward}}};
}

OptionGroup Groups::Ads()
{
    return {"Ads",
            {{"LoadAd", [] { core::Get<services::AdManager>().LoadAd(services::AdType::Rewarded); }},
             {"ShowAd", ShowAd},
             {"DeclineAd", [] { core::Get<services::PlayStatistics>().DismissAd(); }}}};
}

OptionGroup Groups::Saves()
{
    const auto none = [] { return 0.0; };
    return {"Saves",
            {{"SaveGame", [] { core::GameSession::Current()->Save(true); }},
             {"SaveState", Number{none, SaveState, 1, 99}},
             {"LoadState", Number{none, LoadState, 1, 99}},
             {"UploadSave", UploadSave},
             {"DownloadSave", [] { Online<services::CloudSave>().CompareAgain(); }},
             {"SignOut", [] { Online<services::Account>().Forget(); }},
             {"Reload", [] { core::ApplicationSession::Current()->Reload(); }},
             {"StartAnew", StartAnew}}};
}

OptionGroup Groups::System()
{
    const auto setFrameRate = [](double framesPerSecond) {
        engine::Application::Current().SetFrameRate(framesPerSecond);
    };
    return {"System",
            {{"TargetFps",
              Number{[] { return engine::Application::Current().FrameRate(); }, setFrameRate, 11, 1000}},
             {"VSync", Number{[] { return SDL_GL_GetSwapInterval(); },
                              [](double frames) { SDL_GL_SetSwapInterval(static_cast<int>(frames)); }, 0, 1}},
             {"ShowFPS", FrameCounter::Show},
             {"ShowTemplate", Text{"PATH", ShowTemplate}},
             {"Staging", Staging()},
             {"FetchRemoteConfig", [] { core::Get<services::RemoteConfigManager>().FetchRemoteConfig(); }},
             {"ForceCrash", [] { std::abort(); }}}};
}

} // namespace devtools
