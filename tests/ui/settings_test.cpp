#include "core/save/save_folder.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/inspect.h"
#include "foundation/settings/game_settings.h"
#include "foundation/text/localization.h"
#include "game/running_game.h"
#include "ui/audio/audio_manager.h"

#include <doctest/doctest.h>

TEST_CASE("The player's choices hold, also in another language")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    const foundation::GameSettings& settings = core::Get<foundation::GameSettings>();
    const auto hearsMusic = [] {
        return core::Get<ui::AudioManager>().Music().Owner().Get<engine::AudioSource>()->IsPlaying();
    };
    const auto tap = [&game](const char* what) {
        game.Command("advance 1");
        game.Command(std::string("tap ") + what);
    };
    tap("Header/Settings");
    CHECK(hearsMusic());
    tap("Music/Switch");
    CHECK_FALSE(hearsMusic());
    tap("SettingsUI/Language");
    tap("LanguageEntry[2]");
    tap("ConfirmationPopup/Confirm");
    game.Command("advance 1");
    game.Load();
    CHECK_THROWS(game.Command("get SettingsUI"));
    CHECK_FALSE(settings.IsMusicActive());
    CHECK(settings.IsSoundActive());
    CHECK(settings.ActiveLanguage() == foundation::Localization::Languages()[1].code);
    game.Command("advance 1");
    CHECK(engine::ui::TextOn(engine::ui::FindActive("Footer/Map")) ==
          foundation::Translate("Main/label_map"));
    foundation::Localization::SetCurrentLanguage("en");
}
