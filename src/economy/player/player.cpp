/*
 * Ties the player's wallets, inventory, rewards and piggy bank to one saved model, and picks the
 * wallet that belongs to a hangar. The parts work on records inside that model, so it must outlive
 * the player.
 */
#include "economy/player/player.h"

#include "core/by_type.h"
#include "core/save/player_model.h"
#include "economy/game_context.h"
#include "economy/items/item_ids.h"
#include "economy/tables/database_assets.h"
#include "foundation/data/enum.h"
#include "services/play_statistics.h"

namespace economy {

using core::HangarId;

// The Wallets base is built before the members, so the hard currency wallet already exists when
// the piggy bank subscribes to it.
Player::Player(core::PlayerModel& model, services::PlayStatistics& statistics)
    : Wallets(model),
      inventory(model.inventory, statistics),
      rewards(model.rewards),
      piggyBank(model.piggyBank, hardCurrencyWallet, JsonDatabase<PiggyBankSettings>()),
      artifactResourcesWallets(model.artifactResources)
{
    const auto report = [](int value, CurrencyEarnSource source, const SourcePosition&) {
        // The minigame pays in many small amounts and reports their sum itself.
        if (source != CurrencyEarnSource::Minigame) {
            Context().hardCurrencyEarned(source, value);
        }
    };
    hardCurrencyWallet.OnEarn.Always(report);
    // Silent earnings take an event of their own; without this second handler they would be
    // missing from the reports.
    hardCurrencyWallet.OnEarnSilent.Always(report);

    for (const std::string_view portrait : ItemIds::FreePortraits) {
        // The constructor runs again over the same save in later sessions, so only portraits that
        // are still missing are added.
        if (!inventory.HasItem(portrait)) {
            inventory.Add(portrait);
        }
    }
}

Player& Player::Current()
{
    return core::Get<Player>();
}

void Player::EarnAdCurrency(int value, AdSource source, const SourcePosition& position)
{
    Context().adCurrencyEarned(source, value);
    CurrencyEarnSource earnSource = CurrencyEarnSource::Unknown;
    // Translates by name, so an ad source needs an earn source spelled the same to be recognised.
    // Unknown is set beforehand for names that have no match.
    foundation::TryParseEnum(foundation::EnumName(source), earnSource);
    adCurrencyWallet.Earn(value, earnSource, position);
}

NumberWallet& Player::GetHangarSoftCurrencyWallet(HangarId hangar)
{
    return hangar.IsSeasonal() ? seasonSoftCurrencyWallet : softCurrencyWallet;
}

NumberWallet& Player::GetActiveSoftCurrencyWallet()
{
    // The hangar is looked up at each call, so a kept reference doesn't follow the player to
    // another hangar.
    return GetHangarSoftCurrencyWallet(Context().hangarOnScreen().value_or(HangarId::FirstHangar));
}

} // namespace economy
