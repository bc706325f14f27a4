#pragma once

#include "core/save/boost_models.h"

#include <string>
#include <string_view>
#include <vector>

namespace boosts {

enum class GiftType { SoftCurrency, HardCurrency };

/// What the crane and the saucer may carry, in tiers.
struct GiftTable {
    static constexpr std::string_view Path = "RandomReward";

    struct Row {
        core::PrizeTier prizeTier = core::PrizeTier::Default;
        GiftType rewardType = GiftType::SoftCurrency;
        float dropChance = 0; // its weight among those of its tier
        int rewardMin = 0;    // hard currency, or seconds of production before they are scaled
        int rewardMax = 0;

        static void Describe(auto& self, auto& fields)
        {
            fields("prizeTier", self.prizeTier);
            fields("rewardType", self.rewardType);
            fields("dropChance", self.dropChance);
            fields("rewardMin", self.rewardMin);
            fields("rewardMax", self.rewardMax);
        }
    };
    std::vector<Row> prizes;

    /// Draws one of that tier; of the default one where it has none.
    const Row& Draw(core::PrizeTier tier) const;

    static void Describe(auto& self, auto& fields) { fields("prizes", self.prizes); }
    /// Throws std::runtime_error when there is nothing to draw.
    void AfterRead();
};

/// How the player's choices move him from one tier to another.
struct GiftTiers {
    static constexpr std::string_view Path = "RandomRewardTiers";

    struct Change {
        core::PrizeTier targetTier = core::PrizeTier::Default;
        core::RandomRewardAction action = core::RandomRewardAction::Dismiss;
        int requiredStreak = 0; // so many in a row come before the one that moves him

        static void Describe(auto& self, auto& fields)
        {
            fields("targetTier", self.targetTier);
            fields("action", self.action);
            fields("requiredStreak", self.requiredStreak);
        }
    };
    struct Entry {
        core::PrizeTier tier = core::PrizeTier::Default;
        std::vector<Change> tierChanges;

        static void Describe(auto& self, auto& fields)
        {
            fields("tier", self.tier);
            fields("tierChanges", self.tierChanges);
        }
    };
    std::vector<Entry> tierEntries;

    /// None where that changes nothing.
    const Change* Find(core::PrizeTier tier, core::RandomRewardAction action) const;

    static void Describe(auto& self, auto& fields) { fields("tierEntries", self.tierEntries); }
};

} // namespace boosts
