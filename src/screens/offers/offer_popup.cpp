#include "screens/offers/offer_popup.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/piggy_bank/piggy_bank_card.h"
#include "screens/shop/bundle_card.h"
#include "screens/shop/shop_card.h"
#include "shop/offers/offers_manager.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/battery_strength.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/currency_confirmation_ui.h"
#include "ui/widgets/card_list.h"
#include "ui/widgets/words.h"

namespace ui {

REGISTER_COMPONENT(BundleOfferUI);
REGISTER_COMPONENT(PiggyBankOfferUI);
REGISTER_COMPONENT(NoAdsOfferUI);
REGISTER_COMPONENT(ItemOfferUI);

using foundation::FormatText;
using foundation::Translate;
using shop::IAPSource;

namespace {

shop::OffersManager& Offers()
{
    return core::Get<shop::OffersManager>();
}

engine::Subscription CloseWhenBought(CloseableUI& popup, std::string_view product)
{
    return core::Get<shop::IAPManager>().OnIAPBought.Subscribe([&popup, product](const std::string& bought) {
        if (bought == product) {
            popup.Close();
        }
    });
}

} // namespace

void OfferPopup::Show(bool asDeal)
{
    isDeal = asDeal;
    Setup();
    Open();
}

void OfferPopup::CountDown(TimerText& timer, const engine::DateTime& end)
{
    // A payment that lies on top goes on.
    ending = timer.OnElapsed.Subscribe([this] { CloseableUIManager::Current()->Close(*this, false); });
    timer.SetEnd(end);
}

void OfferPopup::OnClosed()
{
    buying.End();
    ending.End();
    OverlayedCloseableUI::OnClosed();
    if (isDeal && Offers().deal.Running() != shop::MonitoredOffer::Deal::None) {
        Offers().deal.Decline();
    }
}

void BundleOfferUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Title", title);
    parts.Bind("Place", place);
    parts.Bind("Until", time);
    parts.Bind("Bundles", bundles);
}

void BundleOfferUI::Setup()
{
    const auto shown = isDeal ? std::vector{Offers().deal.Bundle()} : Offers().regionalBundles.Bundles();
    const auto window = isDeal ? Offers().deal.Time() : Offers().regionalBundles.Time();
    if (shown.empty() || !window) {
        return;
    }
    // A deal is of any place. Of the newest one, the shop sells another bundle at the same time.
    title->SetText(isDeal ? Translate("Main/shop_bundle_deal")
                          : FormatText(Translate("Main/shop_bundle_region"),
                                       Translate(shown.front().bundle.bundleName)));
    place->SetSource(isDeal ? "3d/pack_deal" : PlanetPicture(core::GameSession::Current()->HighestHangar()));
    CountDown(*time, window->end);
    ShowCards<BundleCard>(*bundles, "ui/offers/bundle", shown);
    for (BundleCard* card : bundles->FindAll<BundleCard>()) {
        card->source = isDeal ? IAPSource::MonitoredOffer : IAPSource::OfferBadge;
    }
    buying = core::Get<shop::BundleManager>().OnBundleConsumed.Subscribe(
        [this](const shop::BundleInstance&) { Close(); });
}

void PiggyBankOfferUI::Setup()
{
    const bool isFull = economy::Player::Current().piggyBank.IsFull();
    words->SetText(Translate(isFull ? "Main/piggy_bank_offer_full_popup_description"
                                    : "Main/piggy_bank_offer_popup_description"));
    Owner().Find<PiggyBankCard>()->source = isDeal ? IAPSource::MonitoredOffer : IAPSource::OfferBadge;
    buying = CloseWhenBought(*this, shop::ProductIds::PiggyBank);
}

void NoAdsOfferUI::OnCreate()
{
    buy->OnClick.Always([] {
        core::Get<shop::IAPManager>().Buy(std::string(shop::ProductIds::NoAds),
                                          {.source = IAPSource::OfferBadge});
    });
}

void NoAdsOfferUI::Setup()
{
    if (const shop::Product* product = core::Get<shop::IAPManager>().GetProduct(shop::ProductIds::NoAds)) {
        buy->Owner().Find<engine::ui::Text>()->SetText(product->priceText);
    }
    buying = CloseWhenBought(*this, shop::ProductIds::NoAds);
}

void ItemOfferUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Ground", ground);
    parts.Bind("Light", light);
    parts.Bind("Prize", picture);
    parts.Bind("Name", name);
    parts.Bind("Words", words);
    parts.Bind("Gain", gain);
    parts.Bind("Discount", discount);
    parts.Bind("Until", time);
    parts.Bind("Buy", price);
}

void ItemOfferUI::OnCreate()
{
    price->Owner().Get<engine::ui::Button>()->OnClick.Always([this] { Buy(); });
}

void ItemOfferUI::Setup()
{
    const auto deal = Offers().deal.Item();
    const auto& item = economy::CatalogDatabase::Instance().GetCatalogItem(deal.item.itemId);
    const bool isBattery = item.Class() == economy::ItemClass::IncomeBoost;
    const Palette palette =
        isBattery ? BoostPalette(deal.item.itemId) : Palette(engine::Colour::Hex(0x4DB6FF));
    Paint(*ground, palette);
    light->SetTint(palette.innerFrame);
    picture->SetSource(ItemPicture(deal.item.itemId));
    name->SetText(isBattery ? BatteryStrength(deal.item.itemId) : item.LocalizedName());
    const bool isLeader = item.Class() == economy::ItemClass::SuperWorker;
    words->SetText(isBattery  ? Translate("Main/special_offer_battery")
                   : isLeader ? FormatText(Translate("Main/special_offer_leader_cards"), deal.item.amount)
                              : item.LocalizedName());
    gain->Show(isBattery ? item.Get<economy::IncomeBoost>().multiplier : 0);
    const int saved = deal.sale.discount;
    ShowWords(*discount, saved > 0 ? FormatText(Translate("Main/shop_discount"), saved) : "");
    CountDown(*time, Offers().deal.Time()->end);
    price->SetCost(deal.sale.price);
}

void ItemOfferUI::Buy()
{
    const shop::Sale sale = Offers().deal.Item().sale;
    const economy::SourcePosition from = PositionOf(*price->Owner().rect);
    PersistentUI::Current()->Find<CurrencyConfirmationUI>()->ShowConfirmation(
        name->Shown(), words->Shown(), [sale] { return sale.price; },
        [this, sale, from] {
            if (shop::Purchase(sale, from)) {
                Close();
            }
        },
        {}, [this] { Close(); }); // on his way to the shop; its badge stays
}

} // namespace ui
