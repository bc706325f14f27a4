#include "screens/idle_reward/idle_reward_ui.h"

#include "core/session.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/animation/easing.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/time_format.h"
#include "services/ads/ad_manager.h"
#include "services/play_statistics.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/command_table/shop.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>
#include <utility>

namespace ui {

using boosts::IdleRewardManager;
using boosts::IdleRewardSource;

REGISTER_COMPONENT(IdleRewardUI);

namespace {

constexpr double WaitAdSeconds = 5;

IdleRewardManager& Manager()
{
    return core::Get<boosts::IdleRewardManager>();
}

/// Goes on while the popup is hidden.
foundation::CoroutineRunner& GameRunner()
{
    return *core::GameSession::Current()->Context().Get<foundation::CoroutineRunner>();
}

bool IsAdReady()
{
    return core::Get<services::AdManager>().IsReady(services::AdType::Rewarded);
}

bool IsWorthWaitingForAd()
{
    const auto* verifier = core::Find<foundation::ConnectionVerifier>();
    return economy::RemoteSettings::Ads::WaitForAd.Value() && !IsAdReady() &&
           (!verifier || verifier->HasConnection());
}

void SetText(const engine::Ref<engine::ui::Text>& text, const std::string& to)
{
    if (text) {
        text->SetText(to);
    }
}

std::string Title(const boosts::IdleRewardOffer& offer)
{
    return foundation::Translate(offer.isFromElsewhere ? "Main/idle_gain_elsewhere_title"
                                                       : "Main/idle_gain_title");
}

std::string Multiplier(float value)
{
    return foundation::FormatNumber(value, "0.##") + "x";
}

} // namespace

void IdleRewardUI::Bind(engine::ui::Parts& parts)
{
    using engine::ui::Text;
    coins = parts.Find<engine::ui::Picture>("Coins");
    parts.Bind("Title", titleText);
    parts.Bind("IdleGain", idleGainText);
    parts.Bind("IdleTime", idleTimeText);
    parts.Bind("Collect", noBoostButton);
    parts.Bind("AdBoost", adButton);
    multiplierText = parts.Find<Text>("AdMultiplier");
    boostedIdleGainText = parts.Find<Text>("AdGain");
    currencyBoostButton = parts.Find<engine::ui::Button>("CurrencyBoost");
    currencyMultiplierText = parts.Find<Text>("CurrencyMultiplier");
    currencyIdleGainText = parts.Find<Text>("CurrencyGain");
    currencyBoostCost = parts.Find<Text>("CurrencyCost");
}

void IdleRewardUI::OnCreate()
{
    closeEverythingOnTop = false;
    noBoostButton->OnClick.Always([this] { ApplyNoBoost(); });
    adButton->Button().OnClick.Always([this] { ApplyAdBoost(); });
    if (currencyBoostButton) {
        currencyBoostButton->OnClick.Always([this] { ApplyCurrencyBoost(); });
    }
    if (Shop* shop = Shop::Current()) { // whoever can't pay may have gone there
        subscriptions += shop->OnOpen.Subscribe([this](Shop::Section) {
            if (IsOpen()) {
                isInShop = true;
                Hide();
            }
        });
        auto& tab = PersistentUI::Current()->Find<CommandTableUI>()->ShopTab();
        subscriptions += tab.OnTabClose.Subscribe([this](CommandTableTab& left) {
            if (isInShop) {
                GameRunner().Start(ReturnFrom(this, left));
            }
        });
    }
}

engine::Routine IdleRewardUI::ReturnFrom(engine::Ref<IdleRewardUI> self, engine::Ref<CommandTableTab> shop)
{
    co_await engine::NextFrame; // he may only have gone on to the piggy bank
    if (self && shop && !shop->IsOpen() && std::exchange(self->isInShop, false)) {
        self->Show();
    }
}

void IdleRewardUI::OnDisable()
{
    if (pending && Owner().IsActiveSelf()) {
        ChooseAgain();
        Setup(); // its number may still have been counting up
        return;  // the whole interface is hidden, and the offer comes back with it
    }
    AdOfferUI::OnDisable();
    SetCanClose(true);
    SilentClose();
}

void IdleRewardUI::Open(const boosts::IdleRewardOffer& made)
{
    offer = made;
    Setup();
    if (pending) {
        return;
    }
    pending = true;
    if (IsWorthWaitingForAd()) {
        GameRunner().Start(ShowInTime());
    } else {
        QuietMoments::Await([this] { Show(); });
    }
}

engine::Routine IdleRewardUI::ShowInTime()
{
    const engine::Ref<IdleRewardUI> self = this;
    const double latest = engine::Now() + WaitAdSeconds;
    co_await engine::Until{[latest] { return IsAdReady() || engine::Now() >= latest; }};
    if (self) {
        QuietMoments::Await([this] { Show(); });
    }
}

void IdleRewardUI::Setup()
{
    if (coins) {
        coins->SetSource(LargeCurrencyPicture(offer.currency));
    }
    const std::string pace = foundation::FormatNumber(IdleRewardManager::AwayShare() * 100, "0");
    SetText(titleText, Title(offer));
    SetText(idleTimeText,
            foundation::LocalizedText(offer.isFromElsewhere ? "Main/idle_gain_time_elsewhere"
                                                            : "Main/idle_gain_time_offline")
                .Format("<color=#FFFFFF><size=40>" + foundation::TimeFormatter::Format(offer.idleTime) +
                            "</size></color>",
                        pace + "%"));
    SetText(idleGainText, offer.gain.ToNiceString(false));
    SetText(multiplierText, Multiplier(offer.adMultiplier));
    SetText(boostedIdleGainText, (offer.gain * offer.adMultiplier).ToNiceString(false));
    SetText(currencyMultiplierText, Multiplier(offer.currencyMultiplier));
    SetText(currencyIdleGainText, (offer.gain * offer.currencyMultiplier).ToNiceString(false));
    SetText(currencyBoostCost,
            foundation::NumberFormatter::ToSpacedThousandString(IdleRewardManager::IdleRewardCurrencyCost()));
    adButton->Setup(foundation::Translate("Main/generic_watch"));
    // Without ads there is no reason to take less.
    const bool hasAds = !economy::Player::Current().inventory.HasItem(economy::ItemIds::NoAds);
    noBoostButton->Owner().SetActive(hasAds);
    if (currencyBoostButton) {
        currencyBoostButton->Owner().SetActive(hasAds && offer.currencyMultiplier >= offer.adMultiplier);
    }
}

void IdleRewardUI::Show()
{
    if (!pending) {
        return;
    }
    offer = Manager().Offer(); // the player may have bought something that adds to it
    Setup();
    BeginOffer();
    AdOfferUI::Open();
    SetCanClose(false); // last: one that was still leaving has been disabled meanwhile
    Start(CountUp());
}

void IdleRewardUI::Hide()
{
    ChooseAgain();
    SetCanClose(true);
    SilentClose();
}

engine::Routine IdleRewardUI::CountUp()
{
    co_await engine::During{0.4, [this](float share) {
                                const float eased = engine::ease::OutQuad(share);
                                idleGainText->SetText((offer.gain * eased).ToNiceString(false));
                            }};
}

void IdleRewardUI::ApplyNoBoost()
{
    Manager().OnChoice(IdleRewardSource::None, offer.idleTime, offer.adMultiplier);
    Take();
}

void IdleRewardUI::ApplyAdBoost()
{
    Manager().OnChoice(IdleRewardSource::Ad, offer.idleTime, offer.adMultiplier);
    TakeForAd();
}

void IdleRewardUI::ApplyCurrencyBoost()
{
    Manager().OnChoice(IdleRewardSource::HardCurrency, offer.idleTime, offer.currencyMultiplier);
    TakeForPrice({.title = Title(offer),
                  .body = foundation::LocalizedText("Main/idle_gain_hard_currency_confirmation")
                              .Format(offer.currencyMultiplier),
                  .cost = {IdleRewardManager::IdleRewardCurrencyCost(), core::CurrencyType::Hard},
                  .source = economy::HardCurrencySpentSource::IdleReward});
}

void IdleRewardUI::PlayAd(std::function<void()> rewarded)
{
    Manager().PrepareIdleRewardBoost(std::move(rewarded));
}

bool IdleRewardUI::Give(Payment payment)
{
    switch (payment) {
    case Payment::None:
        Manager().ApplyIdleReward(IdleRewardSource::None, true, PositionOf(noBoostButton->Area()));
        core::Get<services::PlayStatistics>().DismissAd();
        return true;
    case Payment::Ad:
        return true; // the manager has paid already
    case Payment::Price:
        return Manager().ApplyIdleReward(IdleRewardSource::HardCurrency, true,
                                         PositionOf(currencyBoostButton->Area()));
    }
    return false;
}

void IdleRewardUI::Close()
{
    pending = false;
    SetCanClose(true);
    AdOfferUI::Close();
}

} // namespace ui
