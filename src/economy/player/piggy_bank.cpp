/*
 * Puts a share of spent hard currency into a saved bank whose limit and ratio depend on its level.
 * Spending reaches Earn through the wallet's event, and other callers may feed it directly; Open
 * resets the bank and raises the level. The settings must have gone through AfterRead before they
 * are used, since the lookups need sorted entries and at least one of them.
 */
#include "economy/player/piggy_bank.h"

#include "economy/remote_settings.h"
#include "foundation/number/mathp.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <stdexcept>

using foundation::Mathp::SumUpToLimit;

namespace economy {

const PiggyBankSettings::Entry& PiggyBankSettings::GetEntryByLevel(int level) const
{
    // Finds the first entry above the level and steps back one. With entries for 1 and 3, level 2
    // uses entry 1; a level below the first entry uses the first.
    const auto above = std::ranges::upper_bound(entries, level, {}, &Entry::level);
    return above == entries.begin() ? entries.front() : *std::prev(above);
}

void PiggyBankSettings::AfterRead()
{
    if (entries.empty()) {
        throw std::invalid_argument("a piggy bank needs at least one level");
    }
    std::ranges::sort(entries, {}, &Entry::level);
}

// The handler captures this, so the manager must stay at its address while the subscription lives.
PiggyBankManager::PiggyBankManager(core::PiggyBankModel& theModel, IntWallet& hardCurrency,
                                   const PiggyBankSettings& theSettings)
    : model(theModel),
      settings(theSettings),
      spending(hardCurrency.OnSpend.Subscribe(
          [this](int spent, const SourcePosition& position) { Earn(spent, position); }))
{
}

void PiggyBankManager::Earn(int amount, const SourcePosition& position, bool silent)
{
    const float ratio = RemoteSettings::PiggyBank::RewardRatio.Value() * CurrentRewardRatioMultiplier();
    // An old save may hold more than the limit; that is the player's to keep.
    const int room = std::max(0, CurrentLimit() - model.current);
    const float share = std::ceil(ratio * static_cast<float>(amount));
    // The share is rounded up, then cut to the room left: ratio 0.5 of 5 gives 3, but only 2 go in
    // if 2 are free. A negative amount ends as 0. Clamping before the cast keeps a huge share from
    // overflowing int.
    const int delta = static_cast<int>(std::clamp(share, 0.0f, static_cast<float>(room)));
    if (delta == 0) {
        return;
    }
    model.current += delta;
    model.totalEarned = SumUpToLimit(model.totalEarned, delta);
    (silent ? OnRewardIncreaseSilent : OnRewardIncrease).Raise(delta, position);
}

int PiggyBankManager::Open()
{
    const int amount = model.current;
    // The amount is saved first because it is lost here. No wallet is credited in this method; the
    // caller has to use the returned amount.
    model.current = core::PiggyBankModel::StartAmount;
    model.totalEarned = SumUpToLimit(model.totalEarned, core::PiggyBankModel::StartAmount);
    OnRewardCollected.Raise();
    // The level rises only now, so listeners of OnRewardCollected still see the old level, though
    // already with the reset amount.
    OnPiggyBankUpgraded.Raise(model.IncreaseLevel());
    return amount;
}

} // namespace economy
