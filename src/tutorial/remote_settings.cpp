/*
 * Decides which steps and pages of the tutorial are shown. A built-in table is handed to the
 * remote config object as its default, and lookups go to that object's current value. PagesOf
 * translates a term, has Pages split it and drops what the step's entry skips, while IsSkipped
 * reads the flag for a whole step. A step or term that isn't listed is shown in full.
 */
#include "tutorial/remote_settings.h"

#include "foundation/data/enum.h"
#include "foundation/text/localization.h"
#include "services/remote_config/remote_config_object.h"

#include <algorithm>
#include <deque>
#include <iterator>
#include <string_view>
#include <utility>

namespace tutorial {

namespace {

struct SpeechSettings {
    std::string speechTerm;
    std::deque<bool> dialogSkips; // a page each; when none is to be shown, nor are those beyond the end

    // self is deduced, so one list of names serves const and changeable objects alike.
    static void Describe(auto& self, auto& fields)
    {
        fields("speechTerm", self.speechTerm);
        fields("dialogSkips", self.dialogSkips);
    }
};

struct StepSettings {
    std::string step; // its name or number
    bool skip = false;
    std::vector<SpeechSettings> speechSettings;

    static void Describe(auto& self, auto& fields)
    {
        fields("step", self.step);
        fields("skip", self.skip);
        fields("speechSettings", self.speechSettings);
    }
};

struct Settings {
    std::vector<StepSettings> entries;

    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
};

/// Of each line its pages: those that are shown, and those that wait until somebody asks for them remotely.
Settings Defaults()
{
    // A plus is a shown page, a minus a skipped one. "+--" becomes {false, true, true}: of four
    // pages the first and the fourth are shown, as the fourth lies beyond the list. "---" hides
    // all four.
    struct Line {
        std::string_view name;
        std::string_view pages;
    };
    const std::pair<const char*, std::vector<Line>> steps[] = {
        {"Start", {}},
        {"GreetPlayerGalaxy", {{"greet_player_galaxy_01", "+++"}}},
        {"EnterFirstSpaceCenter", {}},
        {"HireDeliverer", {{"hire_deliverer_01", "+--"}}},
        {"HireElevator", {}},
        {"HireEngineer", {}},
        {"RocketBuildGoal", {{"rocket_build_goal_01", "+--"}, {"rocket_build_goal_02", "+--"}}},
        {"UpgradePlatform", {{"upgrade_platform_01", "+--"}}},
        {"BuyPayload", {{"buy_payload_01", "+-+"}}},
        {"LaunchFirstRocket", {{"launch_first_rocket_01", "+--"}}},
        {"FirstPlanetProgress", {{"first_planet_progress_01", "++-"}}},
        {"NewPlatformTutorialStep", {{"new_platform_01", "+--"}}},
        {"NewLeaderUnlocked",
         {{"new_leader_unlocked_01", "+--"},
          {"new_leader_unlocked_02", "+--"},
          {"new_leader_unlocked_03", "---"},
          {"new_leader_unlocked_04", "+--"},
          {"new_leader_unlocked_05", "++-"}}},
        {"OneMoreLaunch", {{"one_more_launch_01", "+--"}}},
        {"UseBattery", {{"use_battery_01", "-+-"}, {"use_battery_02", "+--"}}},
        {"NewPlanetUnlock",
         {{"new_planet_unlock_01", "+--"}, {"new_planet_unlock_02", "+--"}, {"new_planet_unlock_03", "-++"}}},
        {"EnableElevatorDelivererButtons", {}},
        {"HelpWithCoreLoop", {}},
        {"HelpWithBottleneck", {{"help_with_bottleneck_01", "-+-"}}},
        {"FirstAdCurrency", {{"first_ad_currency_01", "+--"}}},
        {"HelpLaunch", {{"help_launch_01", "+--"}}},
        {"MissionCenter", {{"missions_center_01", "+--"}, {"missions_center_02", "+--"}}},
        {"UpgradeLeader", {{"upgrade_leader_01", "+--"}, {"upgrade_leader_02", "+--"}}},
        {"GearOfFortune", {{"gear_of_fortune_01", "+--"}, {"gear_of_fortune_02", "+--"}}},
        {"ResourceMission", {{"resource_mission_01", "+--"}}},
        {"ResearchCenter", {{"research_center_01", "+--"}, {"research_center_02", "+--"}}},
        {"FacebookInvite", {}},
        {"HelpWithPayload", {{"help_with_payload_01", "+++"}}},
        {"FirstDynamicEvent",
         {{"first_dynamic_event_01", "+++"},
          {"first_dynamic_event_02", "+++"},
          {"first_dynamic_event_03", "+++"}}},
        {"HelpWithElevatorBottleneck", {{"help_with_elevator_bottleneck_01", "+++"}}},
        {"HelpWithDelivererBottleneck", {{"help_with_deliverer_bottleneck_01", "+++"}}},
        {"BatteriesUnused", {{"batteries_unused_01", "+++"}}},
    };
    Settings settings;
    for (const auto& [step, lines] : steps) {
        // Steps without lines get an entry, too, with skip off and no speech settings, so their
        // texts keep every page.
        StepSettings& entry = settings.entries.emplace_back(StepSettings{.step = step});
        for (const Line& line : lines) {
            SpeechSettings& speech = entry.speechSettings.emplace_back();
            speech.speechTerm = "Main/tutorial_" + std::string(line.name);
            std::ranges::transform(line.pages, std::back_inserter(speech.dialogSkips),
                                   [](char page) { return page == '-'; });
        }
    }
    return settings;
}

// Defaults() runs while statics are being initialised, so it must not lean on those of other
// source files.
services::RemoteConfigObject<Settings> remote{"tutorialSettingsV8", Defaults()};

const StepSettings* SettingsOf(core::TutorialStepId step)
{
    // Setting bit 0x20 folds the case of ASCII letters: 'S' is 0x53 and becomes 0x73, which is
    // 's'.
    const auto isSame = [](char a, char b) { return (a | 0x20) == (b | 0x20); };
    const std::string_view name = foundation::EnumName(step);
    const std::string number = std::to_string(static_cast<int>(step));
    const auto& entries = remote.Value().entries;
    const auto found = std::ranges::find_if(entries, [&](const StepSettings& entry) {
        return std::ranges::equal(entry.step, name, isSame) || entry.step == number;
    });
    // Of several entries for one step the first wins. The pointer leads into the remote value, so
    // it is for use at once, as in both callers, and not for keeping.
    return found == entries.end() ? nullptr : &*found;
}

} // namespace

bool IsSkipped(core::TutorialStepId step)
{
    const StepSettings* settings = SettingsOf(step);
    return settings && settings->skip;
}

std::vector<std::string> Pages(const std::string& text)
{
    constexpr std::string_view written = "\\f"; // by translators who can't type it
    std::vector<std::string> pages;
    // With a written mark between "One" and "Two", the first round ends at 3 and goes on at 5,
    // behind both characters. The second ends at 8, the text's size, and start = 9 leaves the
    // loop.
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t spelt = text.find(written, start);
        // A mark that isn't found gives npos, the largest value, so the end of the text wins.
        const std::size_t end = std::min({text.find('\f', start), spelt, text.size()});
        // Two marks in a row make no blank page, and an empty text has no pages. The positions in
        // dialogSkips therefore count filled pages only.
        if (end > start) {
            pages.push_back(text.substr(start, end - start));
        }
        start = end + (end == spelt ? written.size() : 1);
    }
    return pages;
}

std::vector<std::string> PagesOf(core::TutorialStepId step, const std::string& term)
{
    std::vector<std::string> all = Pages(foundation::Translate(term));
    const StepSettings* settings = SettingsOf(step);
    if (!settings) {
        return all;
    }
    // The step's own skip flag plays no part here; IsSkipped answers for that.
    const auto speech = std::ranges::find(settings->speechSettings, term, &SpeechSettings::speechTerm);
    if (speech == settings->speechSettings.end()) {
        return all;
    }
    const std::deque<bool>& skips = speech->dialogSkips;
    std::vector<std::string> shown;
    // An empty list has no false in it either, so it hides every page. To show them all, the term
    // has to be left out of the settings.
    for (std::size_t i = 0; i < all.size() && std::ranges::count(skips, false) > 0; ++i) {
        if (i >= skips.size() || !skips[i]) {
            shown.push_back(all[i]);
        }
    }
    return shown;
}

} // namespace tutorial
