/*
 * Turns a saved reward record into things the player gets: currency is paid into a wallet, items
 * go to the inventory, and drop tables are first drawn down to plain items. A Reward draws its
 * table at the first call that needs the prizes and keeps the result, so that showing, joining and
 * applying it agree. Apply then gives the reward and reports it to the feedback of the game
 * context.
 */
#include "economy/player/reward.h"

#include "economy/game_context.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "foundation/text/string_extensions.h"

#include <algorithm>

namespace economy {

using core::CurrencyRewardModel;
using core::CurrencyType;
using core::DropTableRewardModel;
using core::ItemRewardModel;

namespace {

// Calls use(id, count) for each different id, in the order in which they first appear.
template <class Use>
void ForEachKind(const std::vector<std::string>& ids, Use&& use)
{
    for (auto id = ids.begin(); id != ids.end(); ++id) {
        // An id is new when the search over the part before it finds nothing and stops at id
        // itself. The list a, b, a gives (a, 2), then (b, 1).
        if (std::find(ids.begin(), id, *id) == id) {
            use(*id, static_cast<int>(std::count(id, ids.end(), *id)));
        }
    }
}

bool AllStartWith(const std::vector<std::string>& ids, std::string_view prefix)
{
    // An empty list passes for any prefix, so callers that care must check for emptiness first.
    return std::ranges::all_of(
        ids, [prefix](std::string_view id) { return foundation::StartsWithAnyCase(id, prefix); });
}

// Works recursively: an id that the catalogue doesn't know is taken for a drop table, and a loot
// box is replaced by its contents. The recursion ends at catalogue items that aren't loot boxes,
// so tables and boxes must lead to such items in the end.
void AddPrizes(std::vector<std::string>& prizes, const std::vector<std::string>& ids)
{
    ForEachKind(ids, [&prizes](const std::string& id, int count) {
        const DropTablePrizeDrawer drawer;
        const CatalogItem* item = CatalogDatabase::Instance().FindItem(id);
        if (!item) {
            AddPrizes(prizes, drawer.DrawContents(CatalogItem::FromDropTable(id, count)));
        } else if (item->Class() == ItemClass::LootBox) {
            // Each box is drawn on its own, while a table above gets its whole count in a single
            // request.
            for (int i = 0; i < count; ++i) {
                AddPrizes(prizes, drawer.DrawContents(*item));
            }
        } else {
            prizes.insert(prizes.end(), count, id);
        }
    });
}

} // namespace

std::vector<std::string> DrawPrizes(std::string_view tableId, int draws)
{
    std::vector<std::string> prizes;
    // The table id is repeated once per draw, which AddPrizes folds back into one request with
    // that count. A negative number of draws counts as 0 and gives no prizes.
    AddPrizes(prizes, std::vector(std::max(0, draws), std::string(tableId)));
    return prizes;
}

ItemRewardModel DrawItemReward(const DropTableRewardModel& reward)
{
    const auto prizes = DrawPrizes(reward.tableId, reward.amount);
    // Prizes a, a, b become 3 of a, as only the first id is kept. With no prizes the result is a
    // default record.
    return prizes.empty() ? ItemRewardModel()
                          : ItemRewardModel{prizes.front(), static_cast<int>(prizes.size())};
}

// Starts with the drop table and lets a filled item, or else a nonzero currency, replace it. A
// record with nothing set therefore remains a drop table with an empty id, for which HasValue is
// false.
Reward::Reward(const core::GenericRewardModel& reward) : model(reward.dropTable)
{
    if (!reward.item.itemId.empty()) {
        model = reward.item;
    } else if (reward.currency.amount != 0) {
        model = reward.currency;
    }
}

std::string Reward::Id() const
{
    if (const auto* currency = As<CurrencyRewardModel>()) {
        return std::string(foundation::EnumName(currency->type));
    }
    const auto* item = As<ItemRewardModel>();
    return item ? item->itemId : As<DropTableRewardModel>()->tableId;
}

int Reward::Amount() const
{
    if (const auto* currency = As<CurrencyRewardModel>()) {
        return currency->amount;
    }
    const auto* item = As<ItemRewardModel>();
    // For a drop table this can trigger the draw, although the method only seems to read.
    return item ? item->amount : static_cast<int>(Prizes().size());
}

bool Reward::HasValue() const
{
    const auto* currency = As<CurrencyRewardModel>();
    // Looks at the table's id and not at its prizes, so that asking doesn't draw. A table with an
    // id has value here even if its draw turns out empty.
    return currency ? currency->amount != 0 : !Id().empty();
}

std::string Reward::Name() const
{
    if (As<CurrencyRewardModel>()) {
        return CurrencyReward().LocalizedName();
    }
    const auto* item = As<ItemRewardModel>();
    const CatalogItem* catalogItem = item ? CatalogDatabase::Instance().FindItem(item->itemId) : nullptr;
    // Drop tables and items missing from the catalogue have an empty name.
    return catalogItem ? catalogItem->LocalizedName() : std::string();
}

std::string Reward::FullName() const
{
    return As<CurrencyRewardModel>() ? CurrencyReward().ToString() : Name();
}

Currency Reward::CurrencyReward() const
{
    // Throws std::bad_variant_access for other kinds, so callers test with As first. The result
    // depends on the hangar on screen at this moment: Soft becomes SeasonSoft in a seasonal one.
    const auto& currency = std::get<CurrencyRewardModel>(model);
    const auto hangar = Context().hangarOnScreen();
    const bool isSeasonal = currency.type == CurrencyType::Soft && hangar && hangar->IsSeasonal();
    return Currency(currency.amount, isSeasonal ? CurrencyType::SeasonSoft : currency.type).AsPrize();
}

const std::vector<std::string>& Reward::Prizes() const
{
    // An empty draw is remembered too, because the optional is then set. A copy made before the
    // first look holds no prizes yet and draws its own, which may differ.
    if (!prizes) {
        const auto& dropTable = std::get<DropTableRewardModel>(model);
        prizes = dropTable.tableId.empty() ? std::vector<std::string>()
                                           : DrawPrizes(dropTable.tableId, dropTable.amount);
    }
    return *prizes;
}

void Reward::Join(const Reward& more)
{
    // Makes sure that the own draw exists, since the next line dereferences the optional. The
    // other reward keeps its prizes, so after joining only this one should be applied, or they are
    // given twice.
    Prizes();
    prizes->insert(prizes->end(), more.Prizes().begin(), more.Prizes().end());
}

Reward::DropTableType Reward::Type() const
{
    // One prize of another kind is enough to fall through to the next test and finally to Generic.
    return AllStartWith(Prizes(), ItemIds::SuperWorkerPrefix)   ? DropTableType::SuperWorker
           : AllStartWith(Prizes(), ItemIds::IncomeBoostPrefix) ? DropTableType::IncomeBoost
                                                                : DropTableType::Generic;
}

void Reward::Apply(CurrencyEarnSource source, bool applyToPiggyBank, bool stackItems) const
{
    if (const auto* item = As<ItemRewardModel>()) {
        ApplyItemReward(item->itemId, item->amount, stackItems);
        return;
    }
    if (As<CurrencyRewardModel>()) {
        const Currency currency = CurrencyReward();
        currency.EarnSilent(source);
        Context().feedback->ShowCurrency(currency);
        if (applyToPiggyBank && currency.type == CurrencyType::Hard) {
            // The bank listens only to spending, so earned hard currency has to be passed to it
            // explicitly.
            Player::Current().piggyBank.Earn(currency.IntValue());
        }
        return;
    }
    // Has to come before the question for the type: without prizes Type would answer SuperWorker.
    if (Prizes().empty()) {
        return;
    }
    if (Type() == DropTableType::SuperWorker) {
        Inventory& inventory = Player::Current().inventory;
        // Leaders are handed over as the contents of one loot box, so that they are shown together
        // and not one by one.
        Context().feedback->ShowSuperWorkerAsLootBox(
            inventory.GiveContents(std::string(ItemIds::LaunchRocketLootBox00), Prizes()));
        return;
    }
    ForEachKind(Prizes(), [](const std::string& id, int count) { ApplyItemReward(id, count); });
}

void ApplyItemReward(std::string_view itemId, int amount, bool stackItems)
{
    const CatalogItem* item = CatalogDatabase::Instance().FindItem(itemId);
    if (!item || amount < 1) {
        engine::Log::Error("[Rewards] {} x {} can't be given", amount, itemId);
        return;
    }
    Inventory& inventory = Player::Current().inventory;
    IEarnedFeedback& feedback = *Context().feedback;
    if (item->Class() == ItemClass::SuperWorker) {
        inventory.Add(*item, amount);
        feedback.ShowSuperWorker(itemId, amount);
    } else if (item->Class() == ItemClass::LootBox) {
        for (int i = 0; i < amount; ++i) {
            // Each box is added and opened before the next, so every one has its own contents and
            // its own showing.
            feedback.ShowLootBox(itemId, inventory.OpenLootBox(inventory.Add(*item, 1)));
        }
    } else if (item->IsStackable() || amount == 1) {
        inventory.Add(*item, amount);
        // Three stacked pieces are shown once with amount 3, otherwise three times with amount 1.
        // The inventory gets all three in one call either way.
        for (int i = 0; i < (stackItems ? 1 : amount); ++i) {
            feedback.ShowCatalogItem(itemId, stackItems ? amount : 1);
        }
    } else {
        // Items that can't be stacked need an inventory entry per piece, so stackItems has no
        // effect here.
        for (int i = 0; i < amount; ++i) {
            inventory.Add(*item, 1);
            feedback.ShowCatalogItem(itemId, 1);
        }
    }
}

} // namespace economy
