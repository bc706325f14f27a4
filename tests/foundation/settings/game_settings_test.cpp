/*
 * Checks GameSettings through its hooks: each hook writes a word into one shared log, so comparing
 * that text proves both what was called and in which order. The fixture holds the log and the
 * model, and a case sets the model's language before it builds the settings on it. The second case
 * follows a language from the model through Localization into texts, times and lists.
 */
#include "engine/ui/text.h"
#include "foundation/settings/game_settings.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/time_format.h"

#include <doctest/doctest.h>

#include <string>

using namespace foundation;

namespace {

struct Fixture {
    // The current language is static and outlives a case, so it is put back to English for the
    // tests that follow.
    ~Fixture() { Localization::SetCurrentLanguage("en"); }

    std::string log;
    GameSettingsModel model;
    GameSettings::Hooks hooks{
        .save = [this](const GameSettingsModel& saved) { log += "save:" + saved.activeLanguage + " "; },
        .setFrameRate = [this](int rate) { log += std::to_string(rate) + " "; },
        .saveGame = [this] { log += "saveGame "; },
        .reload = [this] { log += "reload "; }};
};

} // namespace

TEST_CASE_FIXTURE(Fixture, "a change takes effect and is saved before anybody hears of it")
{
    model.activeLanguage = "en";
    GameSettings settings(model, hooks);
    const auto listening =
        settings.OnPowerSavingChange.Subscribe([&](bool on) { log += on ? "on " : "off "; });
    settings.TogglePowerSaving(true);
    settings.TogglePowerSaving(false);
    // In both changes the rate and the save stand before the word the listener writes.
    CHECK(log == "120 -1 save:en on 120 save:en off ");
}

TEST_CASE_FIXTURE(Fixture, "a new language reaches every text")
{
    model.activeLanguage = "xx"; // offered no longer
    GameSettings settings(model, hooks);
    CHECK(Localization::Has("Main/generic_yes"));
    CHECK(model.activeLanguage == Localization::DeviceLanguage());
    settings.ChangeLanguage("en");

    const LocalizedText kept("Main/generic_yes");
    const StaticLocalizedText following("Main/generic_yes");
    CHECK(kept.Value() == "Yes");
    CHECK(following.Value() == "Yes");
    CHECK(TimeFormatter::Format(65) == "1m 05s");
    // Drops what the construction and the first change logged.
    log.clear();
    settings.ChangeLanguage("ja");
    CHECK(log == "save:ja saveGame reload ");
    // The one text keeps the English it already had, while the other follows the language.
    CHECK(kept.Value() == "Yes");
    CHECK(following.Value() == "はい");
    CHECK(engine::ui::Text::Translation()("Main/generic_yes") == "はい");
    CHECK(TimeFormatter::Format(65) == "1分 05秒");
    std::string places;
    AddToList(places, "月");
    AddToList(places, "火星");
    CHECK(places == "月、火星");
    settings.ChangeLanguage("en_GB");
    // A regional code falls back to its plain language, here en_GB to en.
    CHECK(model.activeLanguage == "en");
    CHECK(LocalizedText("Main/nowhere").Value() == "Main/nowhere");
}
