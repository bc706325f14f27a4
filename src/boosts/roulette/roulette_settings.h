#pragma once

#include "core/save/reward_models.h"
#include "economy/currency/price.h"
#include "engine/render/particles.h" // how a colour is written

#include <string>
#include <string_view>
#include <vector>

namespace boosts {

/// One slice of the wheel.
struct RouletteSlice {
    std::string sliceId; // for statistics
    core::BoostRouletteRewardModel reward;
    engine::Colour backgroundColor;
    float baseSpinChance = 0; // its weight among all

    static void Describe(auto& self, auto& fields)
    {
        fields("sliceId", self.sliceId);
        fields("reward", self.reward);
        fields("backgroundColor", self.backgroundColor);
        fields("baseSpinChance", self.baseSpinChance);
    }
};

/// The wheel for which a spin was bought, as the purchase keeps it.
struct BoughtWheel {
    static constexpr std::string_view PropertyType = "BoostRouletteBalanceContainer";
    static constexpr std::string_view Property = "activeBalance";

    std::vector<RouletteSlice> activeBalance;
    static void Describe(auto& self, auto& fields) { fields("activeBalance", self.activeBalance); }
};

/// What is on the wheel, and what its spins cost.
struct RouletteSettings {
    static constexpr std::string_view Path = "BoostRouletteSettings";

    struct Preset {
        std::vector<RouletteSlice> rewards;
        static void Describe(auto& self, auto& fields) { fields("rewards", self.rewards); }
    };
    /// By the spins made so far; the first serves all that have none. Their slices lie in the same order.
    std::vector<Preset> presets;
    /// One for each spin of a series.
    std::vector<economy::Price> spinSettings;

    const std::vector<RouletteSlice>& SlicesAfter(int spins) const
    {
        const auto index = static_cast<std::size_t>(spins);
        return presets[index < presets.size() ? index : 0].rewards;
    }

    static void Describe(auto& self, auto& fields)
    {
        fields("presets", self.presets);
        fields("spinSettings", self.spinSettings);
    }
};

/// Why the wheel can't be played by them; empty when it can.
std::string FindFault(const RouletteSettings& settings);

/// The ones that were set remotely, if they are sound; else the game's own.
const RouletteSettings& CurrentRouletteSettings();

} // namespace boosts
