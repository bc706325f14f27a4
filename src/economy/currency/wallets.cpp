#include "economy/currency/wallets.h"

#include "core/save/player_model.h"

namespace economy {

Wallets::Wallets(core::PlayerModel& model)
    : adCurrencyWallet(core::CurrencyType::Ad, model.adCurrency),
      hardCurrencyWallet(core::CurrencyType::Hard, model.hardCurrency),
      skillCurrencyWallet(core::CurrencyType::Skill, model.skillCurrency),
      softCurrencyWallet(core::CurrencyType::Soft, model.softCurrency),
      seasonSoftCurrencyWallet(core::CurrencyType::SeasonSoft, model.seasonSoftCurrency)
{
}

} // namespace economy
