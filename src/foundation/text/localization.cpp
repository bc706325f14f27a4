/*
 * Holds the game's texts in one shared state, made at its first use, and answers lookups from it.
 * The first lookup with no language chosen yet takes the device's language and loads its file. A
 * change of language swaps the texts, fills their gaps from the first language and sets the number
 * signs; only then are the texts on screen renewed and the listeners told, so both already see the
 * new language.
 */
#include "foundation/text/localization.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "foundation/format/number_format.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <optional>
#include <unordered_map>

namespace foundation {

namespace {

// With is_transparent here and std::equal_to<> in the map, find() takes a string_view as it is,
// without building a std::string for each lookup.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

using Texts = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

template <class T>
T Load(const std::string& path)
{
    T value;
    // This stands when there is no text to parse; FromJson gets the address of the same string for
    // its own problem. Either way the failure is only logged and the caller goes on with what the
    // value holds.
    std::string problem = "the file is missing";
    const auto text = engine::ReadAsset(path);
    if (!text || !engine::FromJson(*text, value, &problem)) {
        engine::Log::Error("[Localization] {}: {}", path, problem);
    }
    return value;
}

Texts LoadTexts(const std::string& code)
{
    return Load<Texts>("texts/" + code + ".json");
}

struct State {
    std::vector<Language> languages = Load<std::vector<Language>>("texts/languages.json");
    std::string code;
    Texts texts;
    engine::Event<> onLocalize;

    State()
    {
        // The list is never empty after this, which every use of languages.front() below relies
        // on.
        if (languages.empty()) {
            languages.push_back({.code = "en", .name = "English"});
        }
    }

    const Language& Nearest(std::string_view wanted) const
    {
        const auto sameCode = std::ranges::find(languages, wanted, &Language::code);
        if (sameCode != languages.end()) {
            return *sameCode;
        }
        // "ja_JP.UTF-8" is cut to "ja" when no offered code equals the whole. Without a separator
        // find_first_of gives npos and the text stays whole. If "ja" isn't offered either, the
        // first language is taken.
        const std::string_view plain = wanted.substr(0, wanted.find_first_of("-_.@"));
        const auto sameLanguage = std::ranges::find(languages, plain, &Language::code);
        return sameLanguage != languages.end() ? *sameLanguage : languages.front();
    }

    void Change(const Language& language)
    {
        // Keeps the loaded map, and so the pointers Find has handed out, when the language stays
        // the same.
        if (code == language.code) {
            return;
        }
        code = language.code;
        texts = LoadTexts(code);
        if (code != languages.front().code) {
            // merge takes over only terms that are still missing, so a translation wins over the
            // text of the first language.
            texts.merge(LoadTexts(languages.front().code));
        }
        Culture::SetCurrent(
            {.name = language.name, .decimalSign = language.decimalSign, .groupSign = language.groupSign});
    }
};

State& Current()
{
    static State state;
    return state;
}

// From the first text on, without anybody's help.
[[maybe_unused]] const bool IsConnected = [] {
    // Only the function is set at start-up. Files are read when it is first called, through
    // Translate and Loaded.
    engine::ui::Text::Translation() = [](const std::string& term) { return Translate(term); };
    return true;
}();

State& Loaded()
{
    State& state = Current();
    // An empty code means that no language was chosen yet. SetCurrentLanguage goes through
    // Current() instead, so a choice made before the first lookup doesn't load the device's
    // language first.
    if (state.code.empty()) {
        state.Change(state.Nearest(Localization::DeviceLanguage()));
    }
    return state;
}

} // namespace

const std::vector<Language>& Localization::Languages()
{
    return Current().languages;
}

std::string Localization::DeviceLanguage()
{
    // The first variable that is set and not empty decides, even if its value matches no offered
    // language and so leads to the first one.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (const char* value = std::getenv(variable); value && *value) {
            return Current().Nearest(value).code;
        }
    }
    return Current().languages.front().code;
}

const std::string& Localization::CurrentLanguage()
{
    return Loaded().code;
}

void Localization::SetCurrentLanguage(std::string_view code)
{
    Current().Change(Current().Nearest(code));
    if (engine::World::Exists()) {
        engine::ui::Text::Retranslate();
    }
    Current().onLocalize.Raise();
}

engine::Event<>& Localization::OnLocalize()
{
    return Current().onLocalize;
}

const std::string* Localization::Find(std::string_view term)
{
    const Texts& texts = Loaded().texts;
    const auto found = texts.find(term);
    return found == texts.end() ? nullptr : &found->second;
}

bool Localization::Has(std::string_view term)
{
    return Find(term) != nullptr;
}

std::string Translate(std::string_view term)
{
    const std::string* text = Localization::Find(term);
    return text ? *text : std::string(term);
}

void AddToList(std::string& list, std::string_view next)
{
    if (!list.empty()) {
        list += Translate("Main/generic_comma");
    }
    list += next;
}

LocalizationProvider& LocalizationProvider::Instance()
{
    static LocalizationProvider instance;
    return instance;
}

DummyLocalizationProvider& DummyLocalizationProvider::Instance()
{
    static DummyLocalizationProvider instance;
    return instance;
}

} // namespace foundation
