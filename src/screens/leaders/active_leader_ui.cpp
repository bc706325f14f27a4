/*
 * Shows the selected hangar and the leader who works there. The selection lives in
 * CollectionCenter alone: the hangar picker reads and writes it there, and Leader and
 * UpdateCurrent look it up afresh. Nothing here listens for changes, so the owner has to call
 * UpdateCurrent after the hangar or a leader has changed. Taps leave through OnInfo.
 */
#include "screens/leaders/active_leader_ui.h"

#include "core/by_type.h"
#include "economy/balance/hangar_name.h"
#include "engine/ui/registry.h"
#include "production/leaders/collection_center.h"
#include "screens/leaders/leader_card.h"
#include "ui/looks/item_picture.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(ActiveSuperWorkerUI);

using production::CollectionCenter;
using production::SuperWorkerView;

void ActiveSuperWorkerUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("HangarSelection", hangars);
    parts.Bind("Planet", planet);
    parts.Bind("HangarName", hangar);
    parts.Bind("Figure", figure);
    parts.Bind("Assigned", assigned);
    parts.Bind("Unassigned", unassigned);
    parts.Bind("LeaderName", name);
    parts.Bind("LeaderLevel", level);
    parts.Bind("LeaderCards", cards);
    parts.Bind("Info", info);
    parts.Bind("Upgrade", upgrade);
    parts.Bind("AboutHim", aboutHim);
}

void ActiveSuperWorkerUI::OnCreate()
{
    hangars->Setup([] { return core::Get<CollectionCenter>().SelectedHangar(); });
    hangars->OnTargetChanged.Always(
        [](core::HangarId target) { core::Get<CollectionCenter>().ChangeSelectedHangar(target); });
    // One handler serves both buttons and the area around the figure. It looks the leader up at
    // the tap, and an empty hangar raises nothing.
    const auto tellMore = [this] {
        const SuperWorkerView* leader = Leader();
        if (leader && !engine::input::Swipe::EndedNow()) { // a swipe leads to the next hangar
            OnInfo(*leader);
        }
    };
    info->OnClick.Always(tellMore);
    upgrade->OnClick.Always(tellMore);
    aboutHim->OnClick.Always(tellMore);
}

const SuperWorkerView* ActiveSuperWorkerUI::Leader() const
{
    const CollectionCenter& center = core::Get<CollectionCenter>();
    const auto& all = center.AllWorkers();
    // Takes the first worker whose CurrentHangar equals the selection. The result points at the
    // center's own view and is no copy.
    const auto found = std::ranges::find(all, center.SelectedHangar(), &SuperWorkerView::CurrentHangar);
    return found == all.end() ? nullptr : &*found;
}

void ActiveSuperWorkerUI::UpdateCurrent()
{
    const core::HangarId selected = core::Get<CollectionCenter>().SelectedHangar();
    planet->SetSource(PlanetPicture(selected));
    hangar->SetText(economy::ToLocalizedName(selected));
    hangars->EvaluateVisibility();
    const SuperWorkerView* leader = Leader();
    assigned->SetActive(leader);
    unassigned->SetActive(!leader);
    if (leader) {
        name->SetText(leader->Name());
        level->SetText(LevelText(*leader));
        ShowCards(*cards, *leader);
        // A ready leader gets the upgrade button, any other the info button, never both.
        const bool isReady = leader->IsReady();
        info->Owner().SetActive(!isReady);
        upgrade->Owner().SetActive(isReady);
    }
}

} // namespace ui
