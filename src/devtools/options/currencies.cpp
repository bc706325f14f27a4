/*
 * Lets a developer set a balance to a target, although wallets are changed by earning and
 * spending. The setters work out the difference to the current balance and book it. Wallets are
 * fetched through functions at each use instead of being stored, so the options follow the current
 * player and the active coin wallet.
 */
#include "core/by_type.h"
#include "devtools/options/groups.h"
#include "economy/player/player.h"
#include "foundation/data/enum.h"

#include <algorithm>
#include <cmath>

namespace devtools {

namespace {

using economy::CurrencyEarnSource;
using economy::Player;

/// The difference to what is there is earned or spent, so that everybody hears of it.
Number Balance(std::function<economy::IntWallet&()> wallet, std::function<void(int)> earn = {})
{
    const auto set = [=](double target) {
        // With 80 in the wallet and a target of 50, missing is -30 and 30 are spent; with a target
        // of 100, 20 are earned.
        const int missing = static_cast<int>(target) - wallet().Current();
        if (missing < 0) {
            wallet().Spend(-missing);
        } else if (earn) {
            // Some currencies are earned through the player rather than the wallet, and this
            // replaces the plain booking.
            earn(missing);
        } else {
            wallet().Earn(missing, CurrencyEarnSource::Other);
        }
    };
    // The upper limit of a billion fits an int, so the conversion of the target can't overflow.
    return {[=] { return static_cast<double>(wallet().Current()); }, set, 0, 1e9};
}

Number Coins()
{
    const auto wallet = []() -> economy::NumberWallet& {
        return Player::Current().GetActiveSoftCurrencyWallet();
    };
    const auto set = [=](double target) {
        const foundation::Number wanted(target);
        // Two separate tests instead of an else, because the spending can overshoot. From 1e30
        // down to 5, the difference rounds to 1e30, which empties the wallet; the second test then
        // sees 5 above 0 and earns 5.
        if (wanted < wallet().Current()) {
            wallet().Spend(wallet().Current() - wanted);
        }
        // Beside a fortune a few coins round to nothing: those come back.
        if (wanted > wallet().Current()) {
            wallet().Earn(wanted - wallet().Current(), CurrencyEarnSource::Hack);
        }
    };
    return {[=] { return wallet().Current().ToDouble(); }, set, 0};
}

Option Resource(std::string_view name, core::ArtifactResource resource)
{
    // The resource is captured by value, since the function runs long after this call has
    // returned.
    return {name, Balance([=]() -> economy::IntWallet& {
                return Player::Current().artifactResourcesWallets.GetWallet(resource);
            })};
}

} // namespace

OptionGroup Groups::Currencies()
{
    return {
        "Currencies",
        {{"Coins", Coins()},
         {"HardCurrency",
          Balance([]() -> economy::IntWallet& { return Player::Current().hardCurrencyWallet; })},
         {"AdCurrency",
          Balance([]() -> economy::IntWallet& { return Player::Current().adCurrencyWallet; },
                  [](int amount) { Player::Current().EarnAdCurrency(amount, economy::AdSource::Other); })},
         {"SkillCurrency",
          Balance([]() -> economy::IntWallet& { return Player::Current().skillCurrencyWallet; })}}};
}

OptionGroup Groups::Resources()
{
    using enum core::ArtifactResource;
    return {"Resources",
            {Resource("Water", Water), Resource("Rocks", Rocks), Resource("Metal", Metal),
             Resource("Tools", Tools), Resource("Stardust", Stardust), Resource("AlienPart", AlienPart)}};
}

} // namespace devtools
