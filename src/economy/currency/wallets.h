#pragma once

#include "economy/currency/wallet.h"

namespace core {
struct PlayerModel;
}

namespace economy {

/// The player's money, a wallet for each currency, over his saved record.
struct Wallets {
    explicit Wallets(core::PlayerModel& model);

    IntWallet adCurrencyWallet;
    IntWallet hardCurrencyWallet;
    IntWallet skillCurrencyWallet;
    NumberWallet softCurrencyWallet;
    NumberWallet seasonSoftCurrencyWallet;
};

} // namespace economy
