/*
 * Holds the developer options and turns a text into a change of the running game. Apply chooses by
 * the option's kind: a number is parsed and checked before its setter runs, a text goes to its
 * setter as it is, and an action just runs. Callers that have only a name go through FindOption
 * first. Bad input is reported by exceptions whose messages are meant to be shown.
 */
#include "devtools/options.h"

#include "core/session.h"
#include "devtools/options/groups.h"
#include "engine/app/control.h"
#include "engine/data/fields.h"

#include <fmt/format.h>

#include <cmath>
#include <stdexcept>

namespace devtools {

namespace {

void Change(const Option& option, const Number& number, const std::string& text)
{
    double value = 0;
    // NaN has to be refused here: it compares false with both limits and would pass the range
    // check below.
    if (!engine::ParseText(text, value) || !std::isfinite(value)) {
        throw std::invalid_argument(fmt::format("{} takes a number", option.name));
    }
    // Both limits are themselves allowed.
    if (value < number.lowest || value > number.highest) {
        throw std::invalid_argument(
            fmt::format("{} goes from {} to {}", option.name, number.lowest, number.highest));
    }
    number.set(value);
}

void List(engine::JsonWriter& answer)
{
    answer.Key("options");
    answer.BeginObject();
    for (const OptionGroup& group : AllOptions()) {
        answer.Key(group.name);
        answer.BeginList();
        for (const Option& option : group.options) {
            const auto* text = std::get_if<Text>(&option.kind);
            // A text is listed with its hint, as in "AddItem ITEM [COUNT]", a number with the word
            // NUMBER, and an action by its name alone.
            answer.Text(text ? fmt::format("{} {}", option.name, text->hint)
                        : std::holds_alternative<Number>(option.kind) ? fmt::format("{} NUMBER", option.name)
                                                                      : option.name);
        }
        answer.EndList();
    }
    answer.EndObject();
}

} // namespace

Number Times(std::function<void(int)> run)
{
    // There is nothing to read back, so the value shown is 0. A fraction is cut off: 2.9 runs with
    // 2. The upper limit keeps the count well within an int.
    return {[] { return 0.0; }, [run = std::move(run)](double times) { run(static_cast<int>(times)); }, 0,
            100000};
}

const std::vector<OptionGroup>& AllOptions()
{
    // Built at the first call and never changed afterwards, so references to its options stay
    // valid; the panel's handlers rely on this.
    static const std::vector<OptionGroup> all{
        // clang-format off
        Groups::Time(),
        Groups::Missions(),
        Groups::Currencies(),
        Groups::Resources(),
        Groups::Leaders(),
        Groups::Boosts(),
        Groups::Surprises(),
        Groups::LootBoxes(),
        Groups::Shop(),
        Groups::DailyRewards(),
        Groups::Progress(),
        Groups::Achievements(),
        Groups::Seasons(),
        Groups::Ads(),
        Groups::Social(),
        Groups::Saves(),
        Groups::System(),
        // clang-format on
    };
    return all;
}

const Option& FindOption(std::string_view name)
{
    for (const OptionGroup& group : AllOptions()) {
        for (const Option& option : group.options) {
            // The match is exact, and the first one wins if two groups use the same name.
            if (option.name == name) {
                return option;
            }
        }
    }
    throw std::invalid_argument(fmt::format("there is no option \"{}\"; option lists them", name));
}

void Apply(const Option& option, const std::string& value)
{
    if (const auto* number = std::get_if<Number>(&option.kind)) {
        Change(option, *number, value);
    } else if (const auto* text = std::get_if<Text>(&option.kind)) {
        text->set(value);
    } else {
        // The value is ignored for an action.
        std::get<Action>(option.kind)();
    }
}

void AddOptionCommand(engine::Control& control)
{
    control.Add("option", "[NAME [VALUE]]", [](const engine::Arguments& words, engine::JsonWriter& answer) {
        if (words.Count() == 0) {
            List(answer);
            return;
        }
        // Options act on the running game, so they wait for a session. The bare list above works
        // without one.
        if (!core::HangarSession::Current()) {
            throw std::logic_error("the game is still loading");
        }
        const Option& option = FindOption(words.Text(0));
        const auto* number = std::get_if<Number>(&option.kind);
        // A number without a value is just read. A text or action is applied even then, with an
        // empty value.
        if (words.Count() > 1 || !number) {
            // Everything after the name is one value, so a text option can take several words.
            Apply(option, words.Count() > 1 ? words.Rest(1) : "");
        }
        if (number) {
            answer.Key("value");
            // Read after the change, so the answer is what the game now holds rather than what was
            // typed.
            answer.Double(number->get());
        }
    });
}

} // namespace devtools
