#pragma once

#include "engine/base/lock.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_area.h"
#include "screens/leaders/leader_card.h"
#include "screens/leaders/loot_box_card.h"
#include "screens/leaders/selected_leader_card.h"

#include <string_view>
#include <vector>

namespace ui {

/// All leaders in a scrolling grid, those of hangars still far away at its end. One of them is chosen at a
/// time.
class WorkerCardCollectionUI : public engine::Component {
public:
    /// While somebody holds one, taps choose nothing and nobody.
    engine::LockSet selectionLocks;
    engine::Event<WorkerCollectionCard&> OnCardSelected;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override { Setup(); }

    /// The cards are made when they are first seen, and brought up to date each time.
    void Setup();
    void SelectWorker(std::string_view id);
    void DeselectAll();
    void UpdateSelected();

    /// In the order of the screen.
    const std::vector<engine::Ref<WorkerCollectionCard>>& Cards() const { return cards; }
    /// None for somebody who isn't among them.
    WorkerCollectionCard* Card(std::string_view id) const;
    SelectedWorkerCard& Selected() const { return *selected; }
    engine::ui::ScrollView& Scroll() const { return *scroll; }

private:
    void Select(WorkerCollectionCard& card);
    void PlaceSelected(const WorkerCollectionCard& card) const;
    void UpdateWorkerCard(std::string_view id);

    std::vector<engine::Ref<WorkerCollectionCard>> cards;
    engine::Ref<engine::ui::ScrollView> scroll;
    engine::Ref<engine::Object> container;
    engine::Ref<engine::Object> undiscovered;
    engine::Ref<engine::Object> undiscoveredContainer;
    engine::Ref<LootBoxCard> chests;
    engine::Ref<SelectedWorkerCard> selected;
    engine::Ref<engine::ui::TouchArea> putBack; // the selected card itself
    engine::Ref<engine::ui::TouchArea> betweenCards;
};

} // namespace ui
