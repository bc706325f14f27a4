#include "screens/season/season_prize.h"

#include "economy/currency/currency.h"
#include "economy/items/catalog.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/text/time_format.h"
#include "shop/chest_shop.h"
#include "ui/looks/battery_strength.h"
#include "ui/looks/chest_words.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(SeasonPrize);

using core::CurrencyType;
using economy::CatalogDatabase;
using economy::CatalogItem;
using foundation::FormatText;
using foundation::Translate;

namespace {

std::string Hours(int seconds)
{
    return foundation::TimeFormatter::FormatSingleUnit(static_cast<double>(seconds));
}

/// The cards of boxes that are opened as they are drawn.
int CardsIn(const core::DropTableRewardModel& draws)
{
    const economy::DropTable* table = CatalogDatabase::Instance().FindDropTable(draws.tableId);
    const CatalogItem* box = table && table->nodes.size() == 1
                                 ? CatalogDatabase::Instance().FindItem(table->nodes.front().resultItem)
                                 : nullptr;
    return draws.amount *
           (box && box->Class() == economy::ItemClass::LootBox ? shop::ContentsOf(box->ItemId()).cards : 1);
}

} // namespace

void SeasonPrize::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Item", item);
    parts.Bind("Amount", amount);
    parts.Bind("Tick", tick);
    parts.Bind("Padlock", padlock);
    parts.Bind("Area", area);
}

void SeasonPrize::Setup(const core::GenericRewardModel& prize)
{
    reward = prize;
    if (!reward.item.itemId.empty()) {
        item->ShowItem(reward.item.itemId);
    } else if (reward.currency.amount != 0) {
        item->ShowCurrency({reward.currency.amount, reward.currency.type});
    } else {
        item->ShowPicture("3d/leader_cards"); // nobody knows yet whose cards will be drawn
    }
}

std::string SeasonPrize::AmountText() const
{
    const auto& currency = reward.currency;
    if (currency.amount != 0 && currency.type == CurrencyType::SeasonSoft) {
        return Hours(currency.amount);
    }
    int count = currency.amount;
    if (!reward.item.itemId.empty()) {
        count = reward.item.amount;
    } else if (count == 0) {
        count = CardsIn(reward.dropTable);
    }
    return fmt::format("x{}", count);
}

void SeasonPrize::Show(const Look& look)
{
    engine::ui::ApplyStyle(Owner(), look.isNow         ? "seasonNow"
                                    : look.isCollected ? "seasonDone"
                                    : look.isForPass   ? "seasonForPass"
                                                       : "seasonLater");
    item->Owner().rect->SetAlpha(look.isCollected ? 0.45f : 1);
    amount->SetText(AmountText()); // boxes hold more cards with each new place
    amount->Owner().SetActive(!look.isCollected);
    tick->SetActive(look.isCollected);
    padlock->SetActive(look.isLocked);
}

SeasonPrize::Words SeasonPrize::Explain() const
{
    if (reward.currency.amount != 0) {
        const economy::Currency currency(reward.currency.amount, reward.currency.type);
        return currency.type == CurrencyType::SeasonSoft
                   ? Words{currency.LocalizedName(),
                           FormatText(Translate("Main/season_prize_coins"), Hours(reward.currency.amount))}
                   : Words{currency.ToString(), Translate("Main/season_prize_cash")};
    }
    const CatalogItem* thing = CatalogDatabase::Instance().FindItem(reward.item.itemId);
    if (!thing) {
        return {FormatText(Translate("Main/special_offer_leader_cards"), CardsIn(reward.dropTable)),
                Translate("Main/season_prize_cards")};
    }
    if (thing->Class() == economy::ItemClass::IncomeBoost) {
        return {BatteryStrength(thing->ItemId()), Translate("Main/shop_boost_popup_description_local_text")};
    }
    return {thing->LocalizedName(), thing->Class() == economy::ItemClass::LootBox
                                        ? ChestWords(shop::ContentsOf(thing->ItemId()))
                                        : std::string()};
}

} // namespace ui
