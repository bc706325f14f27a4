#pragma once

#include "core/save/wallet_models.h"
#include "economy/currency/wallet.h"
#include "engine/base/event.h"

#include <string_view>
#include <vector>

namespace economy {

struct PiggyBankSettings {
    static constexpr std::string_view Path = "PiggyBankSettings";

    struct Entry {
        int level = 0;
        int limit = 0;
        float rewardRatioMultiplier = 0;

        static void Describe(auto& self, auto& fields)
        {
            fields("level", self.level);
            fields("limit", self.limit);
            fields("rewardRatioMultiplier", self.rewardRatioMultiplier);
        }
    };
    std::vector<Entry> entries; // by level

    /// The last entry serves all higher levels too.
    const Entry& GetEntryByLevel(int level) const;
    int MaxLevel() const { return entries.back().level; }

    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
    void AfterRead();
};

/// Saves up a share of the hard currency that passes through the player's hands, until he buys its contents.
class PiggyBankManager {
public:
    /// Every visible spend of the wallet feeds the bank.
    PiggyBankManager(core::PiggyBankModel& model, IntWallet& hardCurrency, const PiggyBankSettings& settings);

    /// Feeds the bank with an amount, of which it keeps its share. The silent form shows nothing.
    void Earn(int amount, const SourcePosition& position = {}) { Earn(amount, position, false); }
    void EarnSilent(int amount, const SourcePosition& position = {}) { Earn(amount, position, true); }
    /// Empties the bank, moves it up a level and gives what it held.
    int Open();

    int CurrentReward() const { return model.current; }
    int TotalEarned() const { return model.totalEarned; }
    int Level() const { return model.level; }
    int MaxLevel() const { return settings.MaxLevel(); }
    int CurrentLimit() const { return Entry().limit; }
    bool IsFull() const { return model.current >= CurrentLimit(); }
    float CurrentRewardRatioMultiplier() const { return Entry().rewardRatioMultiplier; }
    float GetLevelBonus(int level) const { return settings.GetEntryByLevel(level).rewardRatioMultiplier; }

    engine::Event<int, const SourcePosition&> OnRewardIncrease;
    engine::Event<int, const SourcePosition&> OnRewardIncreaseSilent;
    engine::Event<> OnRewardCollected;
    engine::Event<int> OnPiggyBankUpgraded; // with the new level

private:
    const PiggyBankSettings::Entry& Entry() const { return settings.GetEntryByLevel(model.level); }
    void Earn(int amount, const SourcePosition& position, bool silent);

    core::PiggyBankModel& model;
    const PiggyBankSettings& settings;
    engine::Subscription spending;
};

} // namespace economy
