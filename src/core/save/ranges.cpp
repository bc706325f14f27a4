/*
 * Walks through a save by the field lists of its records and clamps what is out of range. Check
 * picks the limits from the field's type and listed range, Bring clamps and logs, and Leave lets a
 * record put its fields in accord with each other.
 */
#include "core/save/ranges.h"

#include "core/save/game_save_model.h"
#include "engine/base/log.h"
#include "engine/data/values.h"

#include <algorithm>
#include <cmath>
#include <type_traits>

namespace core {

using foundation::Number;

namespace {

// An int of -5 becomes 0, and 2'000'000'000 becomes 1'000'000'000. The type has to be wide enough
// for a billion; a narrower one needs a specialisation.
template <class T>
constexpr engine::Within<T> Usual = {T(0), T(1'000'000'000)};
template <>
constexpr engine::Within<float> Usual<float> = {0, 1e30f};
template <>
constexpr engine::Within<double> Usual<double> = {0, 1e300};
// Far beyond every price, and far from where a product of two would be infinite.
template <>
constexpr engine::Within<Number> Usual<Number> = {Number::Zero, Number(1, 1'000'000)};

template <class T>
std::string Show(const T& value)
{
    if constexpr (std::is_same_v<T, Number>) {
        return value.ToString();
    } else if constexpr (std::is_enum_v<T>) {
        return fmt::to_string(static_cast<std::underlying_type_t<T>>(value));
    } else {
        return fmt::to_string(value);
    }
}

struct Check {
    template <class T, class Limits>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, Number>)
    void operator()(const engine::ValuePlace& place, T& value, const Limits& range) const
    {
        constexpr bool hasRange = !std::is_same_v<Limits, engine::NoRange>;
        // AnyValue meets neither branch and is left alone, as are an enumeration and a bool
        // without a range.
        if constexpr (hasRange && !std::is_same_v<Limits, engine::AnyValue>) {
            // The limits may be written in another type than the field's, so they have to fit into
            // it.
            Bring(place, value, {static_cast<T>(range.lowest), static_cast<T>(range.highest)});
        } else if constexpr (!hasRange && !std::is_enum_v<T> && !std::is_same_v<T, bool>) {
            Bring(place, value, Usual<T>);
        }
    }

    template <class T>
    static void Bring(const engine::ValuePlace& place, T& value, const engine::Within<T>& range)
    {
        const T sound = std::clamp(value, range.lowest, range.highest);
        if (value != sound) {
            engine::Log::Warning("[Save] {} is {}, out of its range, and becomes {}", place.ToString(),
                                 Show(value), Show(sound));
            value = sound;
        }
    }

    template <class T>
    void Leave(const engine::ValuePlace&, T& record) const
    {
        // Mend is optional: a record without one compiles to nothing here.
        if constexpr (requires { record.Mend(); }) {
            record.Mend();
        }
    }
};

} // namespace

void CheckRanges(GameSaveModel& save)
{
    Check check;
    engine::ForEachValue(save, check);
}

} // namespace core
