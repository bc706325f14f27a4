#pragma once

#include "economy/game_context.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "ui/feedback/item_icon.h"

#include <deque>
#include <functional>
#include <string>
#include <string_view>

namespace ui {

/// Shows the player everything he is given, one thing after the other, whoever gives it. Chests and cards
/// open when he taps their names away.
class ItemEarnedFeedback final : public engine::Component, public economy::IEarnedFeedback {
public:
    /// Everything has been seen.
    engine::Event<> OnPrizesDepleted;
    /// Shows what is in a chest, in a scene of its own.
    std::function<void(const std::string& boxId, const economy::OpenedItems& contents)> openLootBox;

    void ShowCurrency(const economy::Currency& currency) override;
    void ShowPackage(std::string_view productId, int hardCurrency) override;
    /// Not for chests: those have a way of their own.
    void ShowCatalogItem(std::string_view itemId, int count) override;
    /// The cards must be in the player's hands already.
    void ShowSuperWorker(std::string_view leaderId, int cards) override;
    void ShowLootBox(std::string_view boxId, const economy::OpenedItems& contents) override;
    void ShowSuperWorkerAsLootBox(const economy::OpenedItems& cards) override;
    void ShowSeasonPass();
    void ShowMultiplier(std::string_view boostId, float multiplier) override;
    void ShowLeaderUnlocked(std::string_view leaderId);
    void ShowResearchUnlocked();
    void ShowChallengeUnlocked();

    /// Something is on the screen, or waits to be.
    bool IsOpen() const;
    /// As the player's tap: nothing in the first moment.
    void Close() { isClosing = true; }
    bool IsVisible() const { return container->IsActiveSelf(); }

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDestroy() override;

private:
    /// Fills the picture and gives the text. Runs when the thing's turn comes.
    using Fill = std::function<std::string()>;
    struct ItemEarned {
        Fill fill{};
        std::string boxId{}; ///< opens afterwards
        economy::OpenedItems contents{};
    };
    void Show(ItemEarned earned);
    engine::Routine ShowQueue();
    engine::Routine Reveal(const ItemEarned& earned);

    engine::Ref<engine::Object> container;
    engine::Ref<engine::Object> panel;
    engine::Ref<engine::Object> tapToContinue;
    engine::Ref<engine::ui::Text> itemName;
    engine::Ref<engine::ui::TouchArea> touchArea;
    engine::Ref<ItemIcon> icon;

    std::deque<ItemEarned> queue;
    engine::RoutineHandle showing;
    bool isClosing = false;
    economy::IEarnedFeedback* before = nullptr;
};

} // namespace ui
