#pragma once

#include "economy/currency/currency.h"
#include "economy/game_context.h"
#include "engine/base/date_time.h"
#include "engine/base/event.h"

#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace core {
struct RewardsModel;
}

namespace economy {

struct DailyReward {
    int day = 0;
    int starCredits = 0;
    std::string rewards; // ids of items, with commas between them
    std::string itemClass;

    std::vector<std::string> ItemIds() const;

    static void Describe(auto& self, auto& fields)
    {
        fields("Day", self.day);
        fields("StarCredits", self.starCredits);
        fields("Rewards", self.rewards);
        fields("ItemClass", self.itemClass);
    }
};

struct DailyRewardDatabase {
    static constexpr std::string_view Path = "DailyRewards";

    std::vector<DailyReward> dailyRewards;

    static void Describe(auto& self, auto& fields) { fields("DailyRewards", self.dailyRewards); }
};

struct OpenedLootBox {
    std::string itemId;
    OpenedItems contents;
};
struct EarnedItem {
    std::string itemId;
};
using DailyRewardPrizeSummary = std::variant<Currency, OpenedLootBox, EarnedItem>;

/// Gives the player what a daily reward promises, and says what that was.
std::vector<DailyRewardPrizeSummary> Give(const DailyReward& reward, const SourcePosition& position = {});

/// The player's reward calendar: one entry of an endless table each day, and a chest for every launch.
class Rewards {
public:
    explicit Rewards(core::RewardsModel& itsModel) : model(itsModel) {}

    bool IsRewardAvailable() { return DailyRewardTimeLeft() <= engine::TimeSpan::Zero; }
    /// Until the next midnight.
    engine::TimeSpan DailyRewardTimeLeft();
    int CurrentDailyRewardIndex() const;
    /// Gives the player today's reward. Nothing when he has had it.
    std::vector<DailyRewardPrizeSummary> ClaimDailyReward(const SourcePosition& position = {});
    engine::Event<int> OnDailyRewardObtained; // with the day's number

    /// The chest for launching the next rocket.
    static std::string_view GetNextLaunchReward();
    /// The chest for the rocket of that number; empty below 1. The guided start has chests of its own.
    static std::string_view GetLaunchReward(int rocketsLaunched, bool ignoreTutorialChests);

private:
    core::RewardsModel& model;
};

} // namespace economy
