#pragma once

#include "core/save/player_model.h"
#include "economy/currency/wallet.h"

namespace economy {

/// The player's money, a wallet for each currency, over his saved record.
struct Wallets {
    explicit Wallets(core::PlayerModel& model)
        : adCurrencyWallet(core::CurrencyType::Ad, model.adCurrency),
          hardCurrencyWallet(core::CurrencyType::Hard, model.hardCurrency),
          skillCurrencyWallet(core::CurrencyType::Skill, model.skillCurrency),
          softCurrencyWallet(core::CurrencyType::Soft, model.softCurrency),
          seasonSoftCurrencyWallet(core::CurrencyType::SeasonSoft, model.seasonSoftCurrency)
    {
    }

    IntWallet adCurrencyWallet;
    IntWallet hardCurrencyWallet;
    IntWallet skillCurrencyWallet;
    NumberWallet softCurrencyWallet;
    NumberWallet seasonSoftCurrencyWallet;
};

} // namespace economy
