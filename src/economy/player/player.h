#pragma once

#include "core/types/hangar_id.h"
#include "economy/currency/artifact_wallets.h"
#include "economy/currency/wallets.h"
#include "economy/items/inventory.h"
#include "economy/player/piggy_bank.h"
#include "economy/player/rewards.h"

namespace economy {

/// What the player holds across hangars, over its saved records. One lives as long as the game session.
class Player : public Wallets {
public:
    Player(core::PlayerModel& model, services::PlayStatistics& statistics);

    /// core::Get<Player>(), for the many who need him.
    static Player& Current();

    Inventory inventory;
    Rewards rewards;
    PiggyBankManager piggyBank;
    ArtifactResourcesManager artifactResourcesWallets;

    /// Ad currency for an ad that was watched.
    void EarnAdCurrency(int value, AdSource source, const SourcePosition& position = {});

    /// Seasonal hangars have a soft currency of their own.
    NumberWallet& GetHangarSoftCurrencyWallet(core::HangarId hangar);
    /// That of the hangar on screen; the ordinary one while there is none.
    NumberWallet& GetActiveSoftCurrencyWallet();
};

} // namespace economy
