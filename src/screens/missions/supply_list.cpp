/*
 * Shows a card for each unlocked resource and a shadow for each locked one. Both are made on the
 * first Refresh, in the order of the enum, so that a resource's value is its index among the cards
 * and the shadows alike. While enabled, the list redraws on every change the objective manager
 * reports, which also brings claimed cards up to date.
 */
#include "screens/missions/supply_list.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/data/enum.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "ui/looks/item_picture.h"

namespace ui {

REGISTER_COMPONENT(SupplyList);

using core::ArtifactResource;
using progression::ArtifactObjectiveManager;

void SupplyList::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Cards", cards);
    parts.Bind("Locked", locked);
    parts.Bind("Shadows", shadows);
}

void SupplyList::OnEnable()
{
    // With no manager there is nothing to show or to listen to, and the cards aren't made.
    ArtifactObjectiveManager* objectives = core::Find<ArtifactObjectiveManager>();
    if (!objectives) {
        return;
    }
    subscriptions += objectives->OnChange.Subscribe([this] { Refresh(); });
    Refresh();
}

SupplyCard& SupplyList::Card(ArtifactResource resource) const
{
    // Valid only after a Refresh has made the cards.
    return *cards->Children().at(static_cast<std::size_t>(resource))->Get<SupplyCard>();
}

void SupplyList::Refresh()
{
    bool anyLocked = false;
    for (int i = 0; i < core::ArtifactResourceCount; ++i) {
        const auto resource = static_cast<ArtifactResource>(i);
        // True only while the cards are being made: with none there, i = 0 adds the first, i = 1
        // the second, and so on. Later rounds find all of them and add nothing. Card and shadow
        // have to be made as a pair to keep their indices equal.
        if (static_cast<int>(cards->Children().size()) == i) {
            const std::string name(foundation::EnumName(resource));
            engine::ui::Templates::Make("widgets/SupplyCard", cards.Get()).SetName(name);
            engine::ui::Templates::Make("widgets/SupplyShadow", shadows.Get())
                .Child("Icon")
                ->Get<engine::ui::Picture>()
                ->SetSource(ResourcePicture(resource));
        }
        const bool isLocked = !core::Get<ArtifactObjectiveManager>().IsResourceUnlocked(resource);
        anyLocked |= isLocked;
        cards->Children()[static_cast<std::size_t>(i)]->SetActive(!isLocked);
        shadows->Children()[static_cast<std::size_t>(i)]->SetActive(isLocked);
        if (!isLocked) {
            // A locked resource keeps its hidden card unfilled until it opens.
            Card(resource).Show(resource);
        }
    }
    locked->SetActive(anyLocked);
}

} // namespace ui
