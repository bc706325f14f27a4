/*
 * Shows the piggy bank's badge when enough is in it and the cooldown has passed, until the player
 * looks or buys.
 */
#include "shop/offers/piggy_bank_offer.h"

#include "core/by_type.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/scene/now.h"
#include "shop/iap_manager.h"

namespace shop {

namespace PiggyBankSettings = economy::RemoteSettings::Offers::PiggyBank;

void PiggyBankOffer::Enable()
{
    IAPManager& iap = core::Get<IAPManager>();
    buying = iap.OnIAPBought.Subscribe([this](const std::string& productId) {
        if (productId == ProductIds::PiggyBank) {
            Accept();
        }
    });
    // Looked at only when Enable runs, so a bank that fills up later has to wait for the next
    // call. Once on, it stays on until Accept, which also starts the cooldown.
    isOn = isOn || (iap.IsAvailable() && iap.IsOnSale(ProductIds::PiggyBank) &&
                    economy::Player::Current().piggyBank.CurrentReward() >=
                        PiggyBankSettings::RewardThreshold.Value() &&
                    engine::TimeSince(model.lastOfferDate) >=
                        engine::TimeSpan::FromSeconds(PiggyBankSettings::Cooldown.Value()));
}

void PiggyBankOffer::Accept()
{
    isOn = false;
    model.lastOfferDate = engine::UtcNow();
}

} // namespace shop
