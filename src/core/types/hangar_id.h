#pragma once

#include "engine/data/fields.h"

#include <compare>
#include <functional>
#include <limits>
#include <string>
#include <string_view>

namespace core {

/// Names one hangar; its text form is P0H1. Hangars are ordered by planet, then by number.
struct HangarId {
    static constexpr int SeasonalPlanet = 1000;

    static const HangarId FirstHangar;
    static const HangarId SecondHangar;
    static const HangarId Invalid;

    int planet = 0;
    int hangar = 0;

    constexpr HangarId() = default;
    /// Throws std::invalid_argument when a number is negative.
    constexpr HangarId(int thePlanet, int theHangar) : planet(thePlanet), hangar(theHangar)
    {
        if (!Validate(planet, hangar)) {
            Refuse(ToString());
        }
    }
    /// Throws std::invalid_argument when the text isn't of the form P0H1.
    explicit HangarId(std::string_view text);

    static constexpr bool Validate(int planet, int hangar) { return planet >= 0 && hangar >= 0; }
    constexpr bool IsSeasonal() const { return planet == SeasonalPlanet; }
    std::string ToString() const;

    friend constexpr auto operator<=>(const HangarId&, const HangarId&) = default;

    static void Describe(auto& self, auto& fields)
    {
        fields("planet", self.planet, engine::AnyValue{});
        fields("hangar", self.hangar, engine::AnyValue{});
    }

private:
    [[noreturn]] static void Refuse(std::string_view text);
};

inline constexpr HangarId HangarId::FirstHangar{0, 0};
inline constexpr HangarId HangarId::SecondHangar{0, 1};
inline constexpr HangarId HangarId::Invalid{std::numeric_limits<int>::max(), std::numeric_limits<int>::max()};

} // namespace core

template <>
struct std::hash<core::HangarId> {
    std::size_t operator()(const core::HangarId& id) const noexcept
    {
        return std::hash<long long>()(static_cast<long long>(id.planet) << 32 | id.hangar);
    }
};
