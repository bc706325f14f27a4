/*
 * Lists what a mystery box can hold and how likely each item is. Show sets the title, fills the
 * list from the chances of the given box and then opens the screen. Callers should use it and not
 * a bare Open, which would bring up whatever was filled in last. Each card looks up its own item
 * in the catalogue.
 */
#include "screens/shop/chances_ui.h"

#include "economy/items/catalog.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/shop/shop_card.h"
#include "shop/chances.h"
#include "ui/looks/battery_strength.h"
#include "ui/looks/item_picture.h"
#include "ui/widgets/card_list.h"

namespace ui {

REGISTER_COMPONENT(ChancesUI);

namespace {

class ChanceCard : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts)
    {
        parts.Bind("Ground", ground);
        parts.Bind("Picture", picture);
        parts.Bind("Name", name);
        parts.Bind("Share", share);
    }
    void Setup(const shop::Chance& chance)
    {
        const auto& item = economy::CatalogDatabase::Instance().GetCatalogItem(chance.itemId);
        const bool isBattery = item.Class() == economy::ItemClass::IncomeBoost;
        // Batteries have palettes of their own; other items share the one for Rare, whatever their
        // own tier.
        Paint(*ground, isBattery ? BoostPalette(chance.itemId) : PaletteOf(economy::Tier::Rare));
        picture->SetSource(ItemPicture(chance.itemId));
        name->SetText(isBattery ? BatteryStrength(chance.itemId) : item.LocalizedName());
        // The share is a fraction and is scaled for the text: 0.25 goes in as 25.
        share->SetText(foundation::FormatText(foundation::Translate("Main/shop_chance"), chance.share * 100));
    }

private:
    engine::Ref<engine::ui::Box> ground;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> share;
};
REGISTER_COMPONENT(ChanceCard);

} // namespace

void ChancesUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Title", title);
    parts.Bind("Things", things);
}

void ChancesUI::Show(const std::string& name, const std::string& boxId)
{
    title->SetText(name);
    ShowCards<ChanceCard>(*things, "ui/shop/chance_card", shop::ChancesOf(boxId));
    Open();
}

} // namespace ui
