/*
 * Keeps a card for each leader, divides the cards between the collection and the undiscovered
 * ones, and shows the chosen leader in a panel over his card. Setup makes the cards once and
 * afterwards refreshes and moves them, while events refresh single cards by id. Taps and
 * SelectWorker meet in Select. While selectionLocks is held, taps and DeselectAll do nothing, but
 * SelectWorker still works.
 */
#include "screens/leaders/leader_cards.h"

#include "core/by_type.h"
#include "economy/player/player.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/leaders/collection_center.h"
#include "ui/audio/sound_effects_manager.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(WorkerCardCollectionUI);

using production::SuperWorker;
using production::SuperWorkerChange;
using production::SuperWorkerManager;

namespace {

void MarkSeen(const production::SuperWorkerView& leader)
{
    // The worker behind the view is asked for only once the leader is unlocked.
    if (leader.IsUnlocked()) {
        leader.ActiveWorker()->SetIsNew(false);
    }
}

} // namespace

void WorkerCardCollectionUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Scroll", scroll);
    parts.Bind("Cards", container);
    parts.Bind("Undiscovered", undiscovered);
    parts.Bind("UndiscoveredCards", undiscoveredContainer);
    parts.Bind("Chests", chests);
    parts.Bind("SelectedCard", selected);
    parts.Bind("SelectedCard/PutBack", putBack);
    parts.Bind("BetweenCards", betweenCards);
}

void WorkerCardCollectionUI::OnCreate()
{
    for (const auto& area : {putBack, betweenCards}) {
        area->OnClick.Always([this] { DeselectAll(); });
    }
    auto& leaders = core::Get<SuperWorkerManager>();
    subscriptions += economy::Player::Current().inventory.OnSuperWorkersObtained.Subscribe(
        [this](const economy::ItemReference& item, int) { UpdateWorkerCard(item->itemId); });
    subscriptions += leaders.OnSuperWorkerUpgraded.Subscribe(
        [this](const SuperWorker& leader) { UpdateWorkerCard(leader.Id()); });
    // An assignment alters two cards: that of the leader who goes and that of the one who comes.
    subscriptions += leaders.OnSuperWorkerChanged.Subscribe(
        [this](const SuperWorkerChange& removed, const SuperWorkerChange& added) {
            UpdateWorkerCard(removed.superWorker->Id());
            UpdateWorkerCard(added.superWorker->Id());
        });
}

void WorkerCardCollectionUI::Setup()
{
    // The cards keep the addresses of the center's views, so those have to stay in place for as
    // long as the cards exist.
    if (cards.empty()) {
        for (const production::SuperWorkerView& leader :
             core::Get<production::CollectionCenter>().AllWorkers()) {
            auto& card =
                *engine::ui::Templates::Make("ui/leaders/card", container.Get()).Get<WorkerCollectionCard>();
            card.Setup(leader);
            card.OnCardSelected.Always([this](WorkerCollectionCard& tapped) {
                // The lock is tested here and not in Select, so that code can choose a card while
                // the player can't.
                if (!selectionLocks.IsHeld()) {
                    Select(tapped);
                }
            });
            cards.emplace_back(&card);
        }
    }
    bool anyUndiscovered = false;
    for (const auto& card : cards) {
        card->UpdateCard();
        const bool isUnavailable = card->IsUnavailable();
        engine::Object* home = isUnavailable ? undiscoveredContainer.Get() : container.Get();
        // A card changes its home when its leader's hangar is reached or he is acquired; the
        // others aren't touched.
        if (card->Owner().Parent() != home) {
            card->Owner().SetParent(home);
        }
        anyUndiscovered |= isUnavailable;
    }
    undiscovered->SetActive(anyUndiscovered);
    chests->Setup();
    // Comes after the moves, since the panel takes its position from the card.
    UpdateSelected();
}

WorkerCollectionCard* WorkerCardCollectionUI::Card(std::string_view id) const
{
    const auto found =
        std::ranges::find_if(cards, [&](const auto& card) { return card->WorkerInfo().Id() == id; });
    return found == cards.end() ? nullptr : found->Get();
}

void WorkerCardCollectionUI::SelectWorker(std::string_view id)
{
    if (WorkerCollectionCard* card = Card(id)) {
        Select(*card);
    }
}

void WorkerCardCollectionUI::Select(WorkerCollectionCard& card)
{
    const production::SuperWorkerView& leader = card.WorkerInfo();
    selected->Show(leader);
    PlaceSelected(card);
    selected->Start(engine::ui::Appear(selected->Owner().rect));
    PlaySound(Sound::Woosh);
    // The flag is cleared before the card is redrawn, or its sign for new leaders would stay.
    // Listeners are told last, when panel and card are up to date.
    MarkSeen(leader);
    card.UpdateCard();
    OnCardSelected(card);
}

void WorkerCardCollectionUI::PlaceSelected(const WorkerCollectionCard& card) const
{
    constexpr float margin = 20;
    engine::ui::Rect& rect = *selected->Owner().rect;
    // Half the panel plus the margin is the least distance from its centre to an edge. A panel 200
    // wide gives 120, so in a view from 0 to 600 a card centred at 50 gets its panel at 120.
    const glm::vec2 half = rect.Size() / 2.0f + margin;
    const engine::ui::Bounds view = scroll->Area().CanvasBounds();
    glm::vec2 centre = card.Owner().rect->CanvasBounds().Centre();
    centre.x = std::clamp(centre.x, view.min.x + half.x, view.max.x - half.x);
    // Height is limited only by the top of the content, not by the view, because scrolling can
    // make up for the rest.
    centre.y = std::min(centre.y, scroll->Content()->CanvasBounds().max.y - half.y);
    rect.SetCanvasPosition(centre);
    // How far the panel sticks out of the view at either end. With the view starting at 0, a
    // centre at 80 and a half height of 130, its lower edge is at -50, so the offset grows by 50.
    // If it sticks out at both ends, the lower one decides.
    const float below = view.min.y - (centre.y - half.y);
    const float above = centre.y + half.y - view.max.y;
    if (below > 0 || above > 0) {
        scroll->ScrollTo(scroll->Offset() + glm::vec2(0, below > 0 ? below : -above), 0.2);
    }
}

void WorkerCardCollectionUI::DeselectAll()
{
    if (!selectionLocks.IsHeld()) {
        selected->Owner().SetActive(false);
    }
}

void WorkerCardCollectionUI::UpdateSelected()
{
    if (const auto* leader = selected->Leader()) {
        selected->Refresh();
        // The panel's leader came from a card in Select, so the lookup finds one.
        PlaceSelected(*Card(leader->Id()));
    }
}

void WorkerCardCollectionUI::UpdateWorkerCard(std::string_view id)
{
    if (WorkerCollectionCard* card = Card(id)) {
        // Both point at the same view, so comparing addresses is enough. A leader who is unlocked
        // while the player looks at him counts as seen at once.
        if (selected->Leader() == &card->WorkerInfo()) {
            MarkSeen(card->WorkerInfo());
        }
        card->UpdateCard();
        UpdateSelected();
    }
}

} // namespace ui
