/*
 * Gives a product for real money its name, its picture and its value tag. Name and picture look at
 * the product's item first, and a product without one is told apart by its quantity or by the
 * beginning of its id.
 */
#include "ui/looks/product_look.h"

#include "core/by_type.h"
#include "economy/items/catalog.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "shop/value.h"
#include "ui/looks/item_picture.h"

#include <utility>

namespace ui {

namespace {

// By the beginning of their ids; the first that fits counts.
constexpr std::pair<std::string_view, std::string_view> Looks[] = {
    {shop::ProductIds::PiggyBank, "3d/pig"},
    {shop::ProductIds::SeasonPass, "3d/season_pass"},
    {shop::ProductIds::RouletteSpin, "3d/wheel"},
    {"com.quorvane.cobaltline.bundle.region", "3d/pack_region"},
    {"com.quorvane.cobaltline.bundle.deal", "3d/pack_deal"},
    {"", "3d/pack_value"},
};

} // namespace

std::string ProductName(const shop::Product& product)
{
    if (!product.item.empty()) {
        return economy::CatalogDatabase::Instance().GetCatalogItem(product.item).LocalizedName();
    }
    if (product.quantity > 0) {
        // The cast cuts off a fraction before the number is grouped in thousands.
        return foundation::NumberFormatter::ToSpacedThousandString(static_cast<int>(product.quantity)) + " " +
               foundation::Translate("Main/shop_screen_star_credits_category_title");
    }
    // Neither an item nor an amount: the product's id is itself the key of the text, so a new
    // product of this kind needs a translation under it.
    return foundation::Translate("Main/" + product.id);
}

std::string ProductPicture(const shop::Product& product)
{
    if (!product.item.empty()) {
        return ItemPicture(product.item);
    }
    if (product.id.starts_with(shop::ProductIds::HardCurrencyPack)) {
        // What follows the common beginning is the size of the pack: 1 gives 3d/cash without a
        // number, 3 gives 3d/cash_3.
        const std::string number = product.id.substr(shop::ProductIds::HardCurrencyPack.size());
        return number == "1" ? "3d/cash" : "3d/cash_" + number; // ever larger heaps
    }
    for (const auto& [id, look] : Looks) {
        if (product.id.starts_with(id)) {
            return std::string(look);
        }
    }
    return {};
}

std::string ValueTag(const shop::Product& product, float cash)
{
    // A factor of exactly 1 gets no tag; 2.3 is filled into the translated text.
    const float factor = shop::ValueFactor(core::Get<shop::IStore>(), cash, product.price);
    return factor > 1
               ? foundation::FormatText(foundation::Translate("Main/shop_offer_value_complete"), factor)
               : "";
}

} // namespace ui
