/*
 * Draws a bundle offer and sells it. Setup keeps a copy of the bundle, hands its rewards to a row
 * of item cards and adds price and value when the store knows the product. A tap on the button
 * buys the bundle that was set up last. The item cards bring different kinds of reward down to one
 * set of picture, colours and words, and fit templates with or without room for a separate amount.
 */
#include "screens/shop/bundle_card.h"

#include "core/by_type.h"
#include "economy/player/reward.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/shop/shop_card.h"
#include "shop/value.h"
#include "ui/looks/battery_strength.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/product_look.h"
#include "ui/widgets/card_list.h"
#include "ui/widgets/words.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(BundleCard);

using foundation::FormatText;
using foundation::Translate;

namespace {

/// A thing in a bundle. Where there is room for it, its amount stands by itself, on a ground in its colours.
class BundleItem : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts)
    {
        parts.Bind("Picture", picture);
        parts.Bind("What", what);
        // A template may go without these parts, so amount, ground and plus are tested before use.
        // The light has no test of its own: a template with a Ground needs a Light inside it.
        amount = parts.Find<engine::ui::Text>("Amount");
        ground = parts.Find<engine::ui::Box>("Ground");
        light = parts.Find<engine::ui::Picture>("Ground/Light");
        plus = parts.Find<engine::Object>("Plus");
    }
    void Setup(const core::GenericRewardModel& model)
    {
        const Palette blue(engine::Colour::Hex(0x4DB6FF));
        const economy::Reward reward(model);
        // The kinds are tried in turn, and a reward that is none of them leaves the picture and
        // words as they were.
        if (const auto* currency = reward.As<core::CurrencyRewardModel>()) {
            const economy::Currency money = reward.CurrencyReward();
            Show(LargeCurrencyPicture(money), PaletteOf(currency->type), money.ToFormattedString(),
                 money.LocalizedName(), money.ToFormattedString());
        } else if (const auto* cards = reward.As<core::DropTableRewardModel>()) {
            Show("3d/leader_cards", blue, std::to_string(cards->amount),
                 Translate("Main/shop_leader_cards_title"),
                 FormatText(Translate("Main/shop_cards"), cards->amount));
        } else if (const auto* item = reward.As<core::ItemRewardModel>()) {
            const auto& known = economy::CatalogDatabase::Instance().GetCatalogItem(item->itemId);
            const bool isBattery = known.Class() == economy::ItemClass::IncomeBoost;
            // A battery goes by its strength and has a palette of its own; other items go by their
            // catalogue name, on blue.
            const std::string its = isBattery ? BatteryStrength(item->itemId) : known.LocalizedName();
            // The count is left out of the joint text for a single thing: an amount of 3 gives "3
            // x" and the name, an amount of 1 just the name.
            Show(ItemPicture(item->itemId), isBattery ? BoostPalette(item->itemId) : blue,
                 std::to_string(item->amount), its,
                 item->amount > 1 ? FormatText("{0} x {1}", item->amount, its) : its);
        }
        if (plus) {
            // The plus joins a card to the one before it, so the first, at index 0, goes without.
            plus->SetActive(Owner().SiblingIndex() > 0);
        }
    }

private:
    void Show(const std::string& source, const Palette& palette, const std::string& count,
              const std::string& name, const std::string& both) const
    {
        picture->SetSource(source);
        // With a separate amount the name stands alone; without one, this text has to carry both.
        what->SetText(amount ? name : both);
        if (amount) {
            amount->SetText(count);
        }
        if (ground) {
            Paint(*ground, palette);
            light->SetTint(palette.innerFrame);
        }
    }

    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> what;
    engine::Ref<engine::ui::Text> amount;
    engine::Ref<engine::ui::Box> ground;
    engine::Ref<engine::ui::Picture> light;
    engine::Ref<engine::Object> plus;
};
REGISTER_COMPONENT(BundleItem);

} // namespace

void BundleCard::Bind(engine::ui::Parts& parts)
{
    name = parts.Find<engine::ui::Text>("Name");
    parts.Bind("Items", items);
    parts.Bind("Value", value);
    parts.Bind("Buy", buy);
}

void BundleCard::OnCreate()
{
    // Source and bundle are read at the tap, not when the handler is made, so both may be set
    // after OnCreate.
    buy->OnClick.Always([this] {
        shop::IAPManager::Details details{.source = source, .bundle = bundle.instanceId};
        details.properties.Set(shop::BundleInstance::Property, bundle);
        core::Get<shop::IAPManager>().Buy(bundle.bundle.iapId, std::move(details));
    });
}

void BundleCard::Setup(const shop::BundleInstance& shown)
{
    // Copied first, since the lines below and the buy handler read the member.
    bundle = shown;
    if (name) {
        name->SetText(FormatText(Translate("Main/shop_bundle"), Translate(bundle.bundle.bundleName)));
    }
    ShowCards<BundleItem>(*items, item, bundle.bundle.items);
    // While the store doesn't know the product, price and value keep whatever they showed before.
    if (const shop::Product* product = core::Get<shop::IAPManager>().GetProduct(bundle.bundle.iapId)) {
        buy->Owner().Find<engine::ui::Text>()->SetText(
            FormatText(Translate("Main/shop_purchase"), product->priceText));
        ShowWords(*value, ValueTag(*product, shop::ValueOf(bundle.bundle.items)));
    }
}

} // namespace ui
