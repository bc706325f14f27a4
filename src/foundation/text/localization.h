#pragma once

#include "engine/base/event.h"

#include <string>
#include <string_view>
#include <vector>

namespace foundation {

struct Language {
    std::string code;
    std::string name; ///< in the language itself
    std::string decimalSign = ".";
    std::string groupSign = ",";

    static void Describe(auto& self, auto& fields)
    {
        fields("code", self.code);
        fields("name", self.name);
        fields("decimalSign", self.decimalSign);
        fields("groupSign", self.groupSign);
    }
};

/// The texts of the game: one file a language, found by terms such as "Main/generic_ok".
namespace Localization {

/// In the order in which the player chooses among them. The first one fills the gaps of the others.
const std::vector<Language>& Languages();
/// The offered language nearest to the one the device is set to.
std::string DeviceLanguage();
const std::string& CurrentLanguage();
/// An unknown code ("ja_JP") takes the nearest language. Numbers are written the language's way from now on.
void SetCurrentLanguage(std::string_view code);
engine::Event<>& OnLocalize();

/// Nothing when the term has no text. The text stays where it is until the language changes.
const std::string* Find(std::string_view term);
bool Has(std::string_view term);

} // namespace Localization

/// The text of a term in the current language, or the term itself when it has none.
std::string Translate(std::string_view term);
/// Makes "one, two" of "one", with the comma of the current language.
void AddToList(std::string& list, std::string_view next);

class ILocalizationProvider {
public:
    virtual ~ILocalizationProvider() = default;
    virtual std::string GetTranslation(std::string_view term) const = 0;
};

class LocalizationProvider final : public ILocalizationProvider {
public:
    static LocalizationProvider& Instance();
    std::string GetTranslation(std::string_view term) const override { return Translate(term); }
};

/// Shows terms instead of texts.
class DummyLocalizationProvider final : public ILocalizationProvider {
public:
    static DummyLocalizationProvider& Instance();
    std::string GetTranslation(std::string_view term) const override { return std::string(term); }
};

} // namespace foundation
