#pragma once

#include "economy/items/inventory.h"
#include "engine/base/event.h"

#include <functional>
#include <string>

namespace ui {

/// Opens chests before the player's eyes: a scene of its own over whatever was on the screen. What is inside
/// has been given already; here it is only shown.
class LootBoxManager {
public:
    /// Takes the box from the inventory and opens it. `then` runs once the scene has gone, in any case.
    static void OpenLootBox(const economy::ItemReference& box, std::function<void()> then = {});
    static void OpenLootBox(const std::string& boxId, const economy::OpenedItems& rewards,
                            std::function<void()> then = {});
    /// Leaves the scene, however far it has come.
    static void CloseLootBoxScene();
    static bool IsOpen();

    static engine::Event<>& OnSceneStart();
    /// Everything lies side by side.
    static engine::Event<>& OnPrizeOverview();
    static engine::Event<>& OnSceneExit();
};

} // namespace ui
