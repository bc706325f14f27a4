#pragma once

#include "economy/items/catalog.h"
#include "economy/items/inventory.h"
#include "engine/scene/component.h"
#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <string_view>

namespace ui {

/// A battery or the cards of a leader, as they come out of a chest: large and alone, or small among the
/// others.
class RewardCard : public engine::Component {
public:
    /// Only these two kinds have cards.
    static bool CanShow(std::string_view itemId);
    static RewardCard& Make(const economy::OpenedItem& reward, engine::Object& parent, bool small);

    /// Leaders first, then batteries from the weakest on.
    static void Sort(economy::OpenedItems& rewards);
    /// Counts a leader's new cards up towards his next level; surplus ones into Space Cash.
    void AnimateProgress();

    void Bind(engine::ui::Parts& parts);

private:
    void Setup(const economy::CatalogItem& item, const economy::OpenedItem& reward);
    void ShowCards(float amount);
    engine::Routine CountUp();

    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> nameText;
    engine::Ref<engine::ui::Text> countText;
    engine::Ref<engine::ui::Bar> progress;
    engine::Ref<engine::ui::Text> progressText;
    engine::Ref<engine::ui::Text> note;
    engine::Ref<engine::ui::Text> purse; ///< on the large one

    const economy::CatalogItem* item = nullptr;
    int earned = 0;
    int cards = 0;       ///< a leader's, with these
    bool isFull = false; ///< enough cards for the next level
};

} // namespace ui
