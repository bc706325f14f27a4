#include "screens/shop/bundle_card.h"

#include "core/session.h"
#include "economy/rewards/reward.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/shop/shop_card.h"
#include "screens/shop/shop_section.h"
#include "shop/value.h"
#include "ui/looks/item_picture.h"
#include "ui/widgets/card_list.h"

namespace ui {

REGISTER_COMPONENT(BundleCard);

using foundation::FormatText;
using foundation::Translate;

namespace {

class BundleItem : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts)
    {
        parts.Bind("Picture", picture);
        parts.Bind("What", what);
    }
    void Setup(const core::GenericRewardModel& model)
    {
        const economy::Reward reward(model);
        if (const auto* currency = reward.As<core::CurrencyRewardModel>()) {
            picture->SetSource(LargeCurrencyPicture(currency->type));
            what->SetText(reward.CurrencyReward().ToFormattedString());
        } else if (const auto* cards = reward.As<core::DropTableRewardModel>()) {
            picture->SetSource("3d/leader_cards");
            what->SetText(FormatText(Translate("Main/shop_cards"), cards->amount));
        } else if (const auto* item = reward.As<core::ItemRewardModel>()) {
            const auto& known = economy::CatalogDatabase::Instance().GetCatalogItem(item->itemId);
            const bool isBattery = known.Class() == economy::ItemClass::IncomeBoost;
            picture->SetSource(ItemPicture(item->itemId));
            what->SetText((item->amount > 1 ? FormatText("{0} x ", item->amount) : "") +
                          (isBattery ? BatteryStrength(item->itemId) : known.LocalizedName()));
        }
    }

private:
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> what;
};
REGISTER_COMPONENT(BundleItem);

} // namespace

void BundleCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Name", name);
    parts.Bind("Items", items);
    parts.Bind("Value", value);
    parts.Bind("Buy", buy);
}

void BundleCard::OnCreate()
{
    buy->OnClick.Always([this] {
        core::Get<shop::IAPManager>().Buy(bundle.bundle.iapId,
                                          {.source = source, .bundle = bundle.instanceId});
    });
    subscriptions += core::Get<shop::BundleManager>().OnBundleConsumed.Subscribe(
        [this](const shop::BundleInstance&) { Owner().SetActive(CanBeBought()); });
}

bool BundleCard::CanBeBought() const
{
    return core::Get<shop::IAPManager>().IsOnSale(bundle.bundle.iapId) &&
           !core::Get<shop::BundleManager>().HasConsumed(bundle.instanceId);
}

void BundleCard::Setup(const shop::BundleInstance& shown, shop::IAPSource itsSource)
{
    bundle = shown;
    source = itsSource;
    name->SetText(FormatText(Translate("Main/shop_bundle"), Translate(bundle.bundle.bundleName)));
    ShowCards<BundleItem>(*items, "ui/shop/bundle_item", bundle.bundle.items);
    if (const shop::Product* product = core::Get<shop::IAPManager>().GetProduct(bundle.bundle.iapId)) {
        buy->Owner().Find<engine::ui::Text>()->SetText(product->priceText);
        const int factor =
            shop::ValueFactor(core::Get<shop::IStore>(), shop::ValueOf(bundle.bundle.items), product->price);
        ShowWords(*value, factor > 1 ? FormatText(Translate("Main/shop_offer_value_complete"), factor) : "");
    }
}

} // namespace ui
