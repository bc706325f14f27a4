/*
 * Turns a prize into a picture with its number or a factor with its duration. Show switches one
 * look on and the other off each time, so the same object can be given a prize of another kind
 * later.
 */
#include "screens/roulette/prize_ui.h"

#include "engine/ui/registry.h"
#include "foundation/text/time_format.h"
#include "ui/looks/item_picture.h"

namespace ui {

REGISTER_COMPONENT(PrizeUI);

namespace {

std::string PictureOf(const boosts::RoulettePrize& prize)
{
    if (const auto* currency = std::get_if<economy::Currency>(&prize)) {
        // A pile of coins can't be recognised on its side, a single one can.
        const bool isCoin = currency->type == core::CurrencyType::Soft;
        return isCoin ? CurrencyPicture(currency->type) : LargeCurrencyPicture(*currency);
    }
    if (const auto* item = std::get_if<boosts::ItemPrize>(&prize)) {
        return ItemPicture(item->itemId);
    }
    // A drawn prize is what remains here, since Show doesn't call this for a boost; std::get would
    // throw for one.
    return RewardPicture(std::get<boosts::DrawnPrize>(prize).reward);
}

} // namespace

void PrizeUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Thing", thing);
    parts.Bind("Thing/Picture", picture);
    parts.Bind("Factor", factor);
    parts.Bind("Amount", amount);
}

void PrizeUI::Show(const boosts::RoulettePrize& prize)
{
    const auto* boost = std::get_if<boosts::BoostPrize>(&prize);
    thing->SetActive(!boost);
    factor->Owner().SetActive(boost);
    if (boost) {
        factor->SetText(AmountText(prize));
        amount->SetText(foundation::TimeFormatter::FormatSingleUnit(boost->duration));
    } else {
        picture->SetSource(PictureOf(prize));
        amount->SetText(AmountText(prize));
    }
}

} // namespace ui
