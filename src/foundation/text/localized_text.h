#pragma once

#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

#include <optional>
#include <string>
#include <utility>

namespace foundation {

/// A text of the player's language, looked up at its first use and then kept: for things that are rebuilt
/// when the language changes.
class LocalizedText {
public:
    explicit LocalizedText(std::string itsTerm) : term(std::move(itsTerm)) {}

    const std::string& Term() const { return term; }
    const std::string& Value() const
    {
        if (!value) {
            value = Translate(term);
        }
        return *value;
    }
    operator const std::string&() const { return Value(); }
    const std::string& ToString() const { return Value(); }

    template <class... Arguments>
    std::string Format(const Arguments&... arguments) const
    {
        return FormatText(Value(), {TextArgument(arguments)...});
    }
    template <class... Arguments>
    std::string Format(const Culture& culture, const Arguments&... arguments) const
    {
        return FormatText(Value(), {TextArgument(arguments)...}, culture);
    }

protected:
    mutable std::optional<std::string> value;

private:
    std::string term;
};

/// The same for things that outlive a change of language: it follows every one.
class StaticLocalizedText : public LocalizedText {
public:
    explicit StaticLocalizedText(std::string itsTerm)
        : LocalizedText(std::move(itsTerm)),
          subscription(Localization::OnLocalize().Subscribe([this] { value.reset(); }))
    {
    }
    StaticLocalizedText(const StaticLocalizedText&) = delete;
    StaticLocalizedText& operator=(const StaticLocalizedText&) = delete;

private:
    engine::Subscription subscription;
};

} // namespace foundation
