/*
 * Fills the shop sections that sell through the store, and the banner for the first purchase.
 * Refresh asks for the current state each time and then rebuilds the cards or switches the
 * section. Where cards have to wait for the store, a Loading child stands in for them, and it
 * takes another Refresh to replace it. Single products become offers through the shared Card
 * helper, whose buy action goes to IAPManager, while bundles go to BundleCard, which starts the
 * purchase itself.
 */
#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/shop/bundle_card.h"
#include "screens/shop/shop_section.h"
#include "shop/iap_manager.h"
#include "ui/looks/boost_gain.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/product_look.h"
#include "ui/widgets/card_list.h"

// What is sold for real money. Until the store answers, something turns in its place.

namespace ui {

using foundation::FormatText;
using foundation::Translate;

namespace {

shop::IAPManager& Store()
{
    return core::Get<shop::IAPManager>();
}

// The buy action keeps its own copy of the id, so it doesn't need the product to live on after the
// card is made.
ShopOffer Card(const shop::Product& product, const Palette& palette)
{
    return {.id = product.id,
            .picture = ProductPicture(product),
            .palette = palette,
            .title = ProductName(product),
            .money = product.priceText,
            .buy = [id = product.id] { Store().Buy(id, {}); }};
}

class CashSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::HardCurrency; }
    void Refresh() override
    {
        constexpr int popular = 4;
        constexpr int best = 6;
        std::vector<ShopOffer> packs;
        // Packs are numbered from 1 without a gap: the first number the store doesn't know ends
        // the loop. While the store is unavailable the loop doesn't start and the list stays
        // empty.
        for (int number = 1; Store().IsAvailable(); ++number) {
            const std::string id = std::string(shop::ProductIds::HardCurrencyPack) + std::to_string(number);
            const shop::Product* product = Store().GetProduct(id);
            if (!product) {
                break;
            }
            // A pack that is off sale is skipped without ending the search. Ribbons go by the
            // number in the id and not by the place in the row, so with pack 2 left out, pack 4
            // comes third and still has its own.
            if (Store().IsOnSale(id)) {
                ShopOffer& pack = packs.emplace_back(Card(*product, PaletteOf(core::CurrencyType::Hard)));
                pack.title = Great(
                    foundation::NumberFormatter::ToSpacedThousandString(static_cast<int>(product->quantity)));
                pack.ribbon = number == best      ? Translate("Main/shop_best_value")
                              : number == popular ? Translate("Main/shop_most_popular")
                                                  : "";
            }
        }
        ShowSmall("Cards", packs);
        Owner().Child("Offline")->SetActive(!Store().IsAvailable());
        Owner().Child("Loading")->SetActive(!Store().IsAvailable());
    }
};
REGISTER_COMPONENT(CashSection);

/// Its card looks after itself.
class PiggyBankSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::PiggyBank; }
    void Refresh() override { Owner().SetActive(!shop::IsSwitchedOff(shop::ProductIds::PiggyBank)); }
};
REGISTER_COMPONENT(PiggyBankSection);

class LastingSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::PermanentBoosts; }
    void Refresh() override
    {
        // Asks for the step to be complete, whereas the bundles below make do with its having been
        // triggered.
        const bool isKnown = core::Tutorial().IsStepComplete(core::TutorialStepId::UseBattery);
        const bool lacksProduction =
            isKnown && !core::Get<boosts::IncomeBoostManager>().HasPermanentProductionBoost();
        const bool lacksOffline = isKnown && !economy::Player::Current().inventory.HasPermanentOfflineBoost();
        std::vector<ShopOffer> boosts;
        if (lacksProduction && Store().IsAvailable()) {
            Add(boosts, shop::ProductIds::PermanentBoost, "Main/permanent_boost_production",
                PaletteOf(economy::IncomeBoostColor::Orange));
        }
        if (lacksOffline && Store().IsAvailable()) {
            Add(boosts, shop::ProductIds::PermanentOfflineBoost, "Main/permanent_boost_offline",
                PaletteOf(economy::IncomeBoostColor::Blue));
        }
        // There is something to wait for while a boost is still lacking. A player who has both, or
        // hasn't completed the step, gets no Loading and no section.
        const bool waits = (lacksProduction || lacksOffline) && !Store().IsAvailable();
        Owner().Child("Loading")->SetActive(waits);
        // ShowWide stands first so that it is called in either case. The other way round, a true
        // waits would cut the expression short and the cards of the last refresh would stay.
        Owner().SetActive(ShowWide("Special", std::move(boosts)) || waits);
    }

private:
    static void Add(std::vector<ShopOffer>& boosts, std::string_view id, const char* title,
                    const Palette& palette)
    {
        // A product that is off sale adds no card. The lookup below counts on this check having
        // passed.
        if (!Store().IsOnSale(id)) {
            return;
        }
        const shop::Product& product = *Store().GetProduct(id);
        const auto& item = economy::CatalogDatabase::Instance().GetCatalogItem(product.item);
        ShopOffer& offer = boosts.emplace_back(Card(product, palette));
        // The class of the item tells which data holds the multiplier. The note about the gain
        // belongs to production boosts, so an offline boost leaves it blank.
        const bool isOffline = item.Class() == economy::ItemClass::OfflineBoost;
        const float multiplier = isOffline ? item.Get<economy::OfflineBoost>().multiplier
                                           : item.Get<economy::IncomeBoost>().multiplier;
        offer.title = FormatText(Translate(title), multiplier);
        offer.note = isOffline ? "" : BoostGain(multiplier);
    }
};
REGISTER_COMPONENT(LastingSection);

class BundleSection : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::Bundles; }
    void Refresh() override
    {
        std::vector<shop::BundleInstance> bundles;
        // Until the step is triggered the list stays empty, which hides the section and its
        // Loading too.
        if (core::Tutorial().WasStepTriggered(core::TutorialStepId::UseBattery)) {
            bundles = core::Get<shop::BundleManager>().ActiveShopBundles();
        }
        // Taken from the full list, before it is emptied for the wait or thinned out by ForSale.
        // Three active bundles and no store give a Loading and no cards.
        const bool waits = !bundles.empty() && !Store().IsAvailable();
        bundles = waits ? std::vector<shop::BundleInstance>() : shop::ForSale(std::move(bundles));
        ShowCards<BundleCard>(*Owner().Child("Cards"), "ui/shop/bundle", bundles);
        Owner().Child("Loading")->SetActive(waits);
        // Looks at the list as it is now: if the store is there but ForSale leaves nothing, the
        // section goes.
        Owner().SetActive(!bundles.empty() || waits);
    }
};
REGISTER_COMPONENT(BundleSection);

/// Tells what comes with the first purchase.
class FirstPurchaseBanner : public ShopSection {
public:
    Shop::Section Place() const override { return Shop::Section::Top; }
    void Refresh() override
    {
        const core::ItemRewardModel& bonus = shop::IAPManager::FirstPurchaseReward().item;
        // The item may be missing from the catalogue, so the pointer is tested before its class is
        // read. The words need the multiplier of an IncomeBoost, and a bonus of another class
        // leaves the banner hidden.
        const auto* battery = economy::CatalogDatabase::Instance().FindItem(bonus.itemId);
        const bool shown = Store().IsAvailable() && Store().IsFirstPurchase() && battery &&
                           battery->Class() == economy::ItemClass::IncomeBoost;
        Owner().SetActive(shown);
        if (shown) {
            Owner().Child("Battery")->Get<engine::ui::Picture>()->SetSource(ItemPicture(bonus.itemId));
            Owner().Child("Words")->Get<engine::ui::Text>()->SetText(
                FormatText(Translate("Main/shop_bonus_battery_first_purchase"),
                           battery->Get<economy::IncomeBoost>().multiplier));
        }
    }
};
REGISTER_COMPONENT(FirstPurchaseBanner);

} // namespace

} // namespace ui
