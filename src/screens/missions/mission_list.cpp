/*
 * Draws the running daily missions, then the waits for those to come, and the chest that finished
 * missions fill. While enabled it redraws everything whenever the mission manager reports a change
 * or progress, and also after a tap on the chest. No mission data is kept here between redraws:
 * missions, end times and the inventory are read afresh, and only the slot objects are used again.
 */
#include "screens/missions/mission_list.h"

#include "core/by_type.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "screens/loot_box/loot_box_manager.h"

#include <fmt/format.h>

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(MissionList);

using economy::Player;
using engine::ui::ApplyStyle;
using progression::DailyMissionManager;

void MissionList::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Chest", chest);
    parts.Bind("ChestProgress", chestProgress);
    parts.Bind("ChestText", chestText);
    parts.Bind("Open", open);
    parts.Bind("Slots", slots);
}

void MissionList::OnCreate()
{
    chest->OnClick.Always([this] { OpenChest(); });
}

void MissionList::OnEnable()
{
    // Without a manager the list neither listens nor draws, since Refresh can't do without one.
    // OnDisable drops the subscriptions, so each enabling subscribes anew and draws once to catch
    // up.
    if (DailyMissionManager* missions = core::Find<DailyMissionManager>()) {
        subscriptions += missions->OnChange.Subscribe([this] { Refresh(); });
        subscriptions += missions->OnProgress.Subscribe([this](const auto&, int) { Refresh(); });
        Refresh();
    }
}

MissionSlot& MissionList::Slot(int index) const
{
    return *slots->Children().at(static_cast<std::size_t>(index))->Get<MissionSlot>();
}

void MissionList::Refresh()
{
    const DailyMissionManager& missions = core::Get<DailyMissionManager>();
    // Missions beyond the number of slots still get a place: 3 slots and 4 missions make 4.
    const int count = std::max(DailyMissionManager::Slots(), static_cast<int>(missions.Missions().size()));
    for (int i = static_cast<int>(slots->Children().size()); i < count; ++i) {
        engine::ui::Templates::Make("widgets/MissionSlot", slots.Get())
            .SetName(fmt::format("Mission{}", i + 1));
    }
    for (int i = 0; i < count; ++i) {
        // Counts on from the last mission: with 2 missions, i = 3 gives wait 1, the second of the
        // end times. Below zero there is a mission to show.
        const int wait = i - static_cast<int>(missions.Missions().size());
        if (wait < 0) {
            Slot(i).ShowMission(missions.Missions()[static_cast<std::size_t>(i)]);
        } else {
            // A free slot beyond the known end times waits without a timer.
            Slot(i).ShowWait(wait < static_cast<int>(missions.SlotEnds().size())
                                 ? std::optional(missions.SlotEnds()[static_cast<std::size_t>(wait)])
                                 : std::nullopt);
        }
    }
    ShowChest();
}

void MissionList::ShowChest()
{
    const int goal = DailyMissionManager::MissionsPerChest();
    chest->Owner().SetActive(goal > 0);
    // Also keeps the remainder and the division below from a goal of zero.
    if (goal <= 0) {
        return;
    }
    const bool isThere = Player::Current().inventory.HasItem(economy::ItemIds::SuperMissionLootBox);
    // A full round leaves a remainder of 0, so while the box lies in the inventory the bar is held
    // full. With a goal of 10, 23 completed missions show 3 / 10, or 10 / 10 if a box is there.
    const int done = isThere ? goal : core::Get<DailyMissionManager>().Completed() % goal;
    chestProgress->SetValue(static_cast<float>(done) / static_cast<float>(goal));
    chestText->SetText(fmt::format("{} / {}", done, goal));
    chest->SetInteractable(isThere);
    ApplyStyle(chest->Owner(), isThere ? "missionCard chestCard cardReady" : "missionCard chestCard");
    ApplyStyle(*open, isThere ? "green glow" : "grey softShadow");
}

void MissionList::OpenChest()
{
    if (const auto box = Player::Current().inventory.FindByItemId(economy::ItemIds::SuperMissionLootBox)) {
        LootBoxManager::OpenLootBox(box);
        // Nothing here listens to the inventory, so the chest has to be redrawn by hand.
        Refresh();
    }
}

} // namespace ui
