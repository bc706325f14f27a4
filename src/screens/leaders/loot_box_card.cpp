/*
 * Offers one button that opens a kept chest or, when there is none, leads to the chests in the
 * shop. Setup fixes picture and wording from the inventory of that moment, while a click looks
 * into the inventory again and acts on what it finds then. Both take the last chest of the list,
 * so that the picture matches what a tap opens.
 */
#include "screens/leaders/loot_box_card.h"

#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "screens/loot_box/loot_box_manager.h"
#include "ui/command_table/shop.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

#include <vector>

namespace ui {

REGISTER_COMPONENT(LootBoxCard);

namespace {

std::vector<economy::ItemReference> Chests()
{
    const auto boxes = economy::Player::Current().inventory.ItemsOf(economy::ItemClass::LootBox);
    std::vector<economy::ItemReference> chests;
    for (const economy::ItemReference& box : boxes) {
        if (box->itemId != economy::ItemIds::SuperMissionLootBox) { // the missions open that one
            chests.push_back(box);
        }
    }
    return chests;
}

} // namespace

void LootBoxCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Chest", picture);
    parts.Bind("OpenChest", open);
    parts.Bind("ChestVerb", verb);
}

void LootBoxCard::OnCreate()
{
    open->OnClick.Always([] {
        if (const auto chests = Chests(); !chests.empty()) {
            LootBoxManager::OpenLootBox(chests.back());
        } else {
            Shop::Open(Shop::Section::LootBoxes);
        }
    });
}

void LootBoxCard::Setup()
{
    const auto chests = Chests();
    Owner().SetActive(!chests.empty() || !Shop::IsLocked());
    picture->SetSource(chests.empty() ? "boxes/common" : ItemPicture(chests.back()->itemId));
    // The number covers chests of all kinds, though the picture shows just the last: two different
    // ones still read "x2".
    verb->SetText(chests.empty()
                      ? foundation::Translate("Main/generic_shop")
                      : fmt::format("{} x{}", foundation::Translate("Main/label_open"), chests.size()));
}

} // namespace ui
