#pragma once

#include "boosts/idle_reward_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/ads/ad_button_ui.h"
#include "ui/ads/ad_offer_ui.h"

namespace ui {

class CommandTableTab;

/// Welcomes the player back with what the crews have earned, and lets him choose how to take it. It stays
/// until he has chosen.
class IdleRewardUI : public AdOfferUI, public boosts::IIdleRewardPopup {
public:
    /// A template may leave out the price in Space Cash and what tells of the multipliers.
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDisable() override;

    using AdOfferUI::Open;
    void Open(const boosts::IdleRewardOffer& offer) override;
    bool IsPending() const override { return pending; }

    void Close() override;

private:
    /// Makes room for the shop, and comes back after it.
    void Hide();
    void Show();
    void Setup();
    engine::Routine ShowInTime();
    static engine::Routine ReturnFrom(engine::Ref<IdleRewardUI> self, engine::Ref<CommandTableTab> shop);
    engine::Routine CountUp();

    void ApplyNoBoost();
    void ApplyAdBoost();
    void ApplyCurrencyBoost();
    bool Give(Payment payment) override;
    void PlayAd(std::function<void()> rewarded) override;

    boosts::IdleRewardOffer offer;
    bool pending = false;
    bool isInShop = false;

    engine::Ref<engine::ui::Picture> coins;
    engine::Ref<engine::ui::Text> idleGainText;
    engine::Ref<engine::ui::Text> titleText;
    engine::Ref<engine::ui::Text> idleTimeText;
    engine::Ref<engine::ui::Text> multiplierText;
    engine::Ref<engine::ui::Text> boostedIdleGainText;
    engine::Ref<engine::ui::Text> currencyMultiplierText;
    engine::Ref<engine::ui::Text> currencyIdleGainText;
    engine::Ref<engine::ui::Text> currencyBoostCost;
    engine::Ref<AdButtonUI> adButton;
    engine::Ref<engine::ui::Button> noBoostButton;
    engine::Ref<engine::ui::Button> currencyBoostButton;
};

} // namespace ui
