#include "tutorial/remote_settings.h"

#include "foundation/data/enum.h"
#include "foundation/text/localization.h"
#include "services/remote_config/remote_config_object.h"

#include <algorithm>
#include <deque>
#include <string_view>

namespace tutorial {

namespace {

struct SpeechSettings {
    std::string speechTerm;
    std::deque<bool> dialogSkips; // a page each; when none is to be shown, nor are those beyond the end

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

services::RemoteConfigObject<Settings> remote{"tutorialSettingsV8"};

const StepSettings* SettingsOf(core::TutorialStepId step)
{
    const auto isSame = [](char a, char b) { return (a | 0x20) == (b | 0x20); };
    const std::string_view name = foundation::EnumName(step);
    const std::string number = std::to_string(static_cast<int>(step));
    const auto& entries = remote.Value().entries;
    const auto found = std::ranges::find_if(entries, [&](const StepSettings& entry) {
        return std::ranges::equal(entry.step, name, isSame) || entry.step == number;
    });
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
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t spelt = text.find(written, start);
        const std::size_t end = std::min({text.find('\f', start), spelt, text.size()});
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
    const auto speech = std::ranges::find(settings->speechSettings, term, &SpeechSettings::speechTerm);
    if (speech == settings->speechSettings.end()) {
        return all;
    }
    const std::deque<bool>& skips = speech->dialogSkips;
    std::vector<std::string> shown;
    for (std::size_t i = 0; i < all.size() && std::ranges::count(skips, false) > 0; ++i) {
        if (i >= skips.size() || !skips[i]) {
            shown.push_back(all[i]);
        }
    }
    return shown;
}

} // namespace tutorial
