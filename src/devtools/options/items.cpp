/*
 * Provides the options for leaders, boosts and loot boxes, most of which hand out catalog items or
 * reset a waiting time. Gifts to a whole item class are turned into the text form of AddItem, so
 * typed and bulk gifts share one path into the inventory. The current player, hangar and managers
 * are looked up when an option runs, not when the list is built.
 */
#include "boosts/actors/instant_boost_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/game_info.h"
#include "core/session.h"
#include "devtools/options/groups.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/app/control.h"
#include "production/leaders/leader.h"
#include "production/mission/hangar.h"
#include "screens/loot_box/loot_box_manager.h"

#include <algorithm>
#include <stdexcept>

namespace devtools {

namespace {

using economy::ItemClass;

economy::Inventory& Inventory()
{
    return economy::Player::Current().inventory;
}

void AddItem(const std::string& text)
{
    const engine::Arguments words(text);
    // The count may be left out and is then 1.
    const int count = words.Count() > 1 ? static_cast<int>(words.Number(1)) : 1;
    const economy::CatalogItem& item = economy::CatalogDatabase::Instance().GetCatalogItem(words.Text(0));
    if (item.IsStackable()) {
        Inventory().Add(item, count);
    } else {
        // Items that don't stack are added singly: a count of 3 makes three calls of one. A count
        // of zero or less adds none of them.
        for (int i = 0; i < count; ++i) {
            Inventory().Add(item, 1);
        }
    }
}

void AddToEvery(ItemClass itemClass, int count)
{
    for (const economy::CatalogItem* item : economy::CatalogDatabase::Instance().ItemsOf(itemClass)) {
        // Composes the same text that a developer would type, the id and the count, so that
        // AddItem decides for each item whether it stacks.
        AddItem(item->ItemId() + " " + std::to_string(count));
    }
}

production::SuperWorkerBoostManager& LeaderBoost()
{
    production::SuperWorker& leader = production::Hangar::Current().SuperWorker();
    // The default leader stands for an empty post and has no boost to work with; the message
    // reaches the developer as the answer.
    if (leader.IsDefault()) {
        throw std::invalid_argument("no leader works here");
    }
    return leader.BoostManager();
}

Option OpenBox(std::string_view name, std::string_view itemId)
{
    // The box is added to the inventory first, and what Add returns is opened. The handler keeps a
    // view of the id, not a copy, so the id must be a text that lives as long as the options.
    return {name, [itemId] { ui::LootBoxManager::OpenLootBox(Inventory().Add(itemId)); }};
}

} // namespace

OptionGroup Groups::Leaders()
{
    return {"Leaders",
            {{"LeaderCards", Times([](int cards) { AddToEvery(ItemClass::SuperWorker, cards); })},
             {"AddItem", Text{"ITEM [COUNT]", AddItem}},
             {"Boost", [] { LeaderBoost().TriggerBoost(); }},
             {"ResetBoost", [] { LeaderBoost().ResetCooldown(); }}}};
}

OptionGroup Groups::Boosts()
{
    return {"Boosts",
            {{"Batteries", Times([](int count) { AddToEvery(ItemClass::IncomeBoost, count); })},
             {"BringDog", [] { core::Get<boosts::InstantBoostManager>().BringNow(); }},
             {"FreeSpins", [] { core::Get<boosts::BoostRoulette>().ResetCooldown(); }},
             {"ClearBoosts", [] { core::Get<boosts::IncomeBoostManager>().ClearAllBoosts(); }}}};
}

OptionGroup Groups::LootBoxes()
{
    using namespace economy::ItemIds;
    return {"Loot boxes",
            {OpenBox("CommonLootBox", Common00LootBox), OpenBox("RareLootBox", Rare00LootBox),
             OpenBox("Epic0LootBox", Epic00LootBox), OpenBox("Epic1LootBox", Epic01LootBox),
             OpenBox("Launch01LootBox", LaunchRocketLootBox01),
             OpenBox("TutorialChest3", TutorialLootBox03)}};
}

} // namespace devtools
