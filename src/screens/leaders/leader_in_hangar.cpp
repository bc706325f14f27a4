/*
 * Puts the leader's controls over a hangar and decides when the sign for an empty post is seen.
 * MakeLeaderUI creates two points on the leader's object and hangs the controls on them. The sign
 * listens to changes of the hangar's leader, of upgrades, cards and the tutorial, and each of them
 * leads to Evaluate, which works out text and visibility anew. Evaluate and the tap both ask
 * WhoWaits, so the sign and the card it leads to follow the same rule.
 */
#include "screens/leaders/leader_in_hangar.h"

#include "core/by_type.h"
#include "core/game_info.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/ui/anchors.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/localization.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_trivia.h"
#include "production/view/leader_actor.h"
#include "screens/leaders/collection_center_ui.h"
#include "screens/leaders/leader_boost_button_ui.h"
#include "screens/leaders/leader_trivia_ui.h"
#include "ui/command_table/command_table_ui.h"

namespace ui {

REGISTER_COMPONENT(ReadyLeaderSign);

namespace {

// The point is a child of the leader's object and so moves along with it. The place is given in
// world coordinates, hence the world position after the parent is set.
engine::Object& PivotAt(const production::SuperWorkerActor& leader, const char* name, const glm::vec3& place)
{
    engine::Object& pivot = engine::Object::Create(name, &leader.Owner());
    pivot.SetWorldPosition(place);
    return pivot;
}

// The template must carry a WorldSpaceAnchor as well as the wanted part, since both are used
// without a test.
template <class Part>
Part& Make(engine::Object& canvas, const char* path, engine::Object& pivot)
{
    engine::Object& made = engine::ui::Templates::Make(path, &canvas);
    made.Get<engine::ui::WorldSpaceAnchor>()->SetPivot(&pivot);
    return *made.Get<Part>();
}

} // namespace

// The boost button and the sign share the point above the head; the stories get their own at the
// mouth.
void MakeLeaderUI(engine::Object& canvas, production::Mission& mission)
{
    const production::SuperWorkerActor& leader = *mission.leader;
    engine::Object& head = PivotAt(leader, "BoostPivot", leader.BoostPivot());
    engine::Object& mouth = PivotAt(leader, "DialogPivot", leader.DialogBoxPivot());
    Make<SuperWorkerBoostButtonUI>(canvas, "ui/leaders/boost_button", head).Setup(mission);
    Make<ReadyLeaderSign>(canvas, "ui/leaders/ready_sign", head).Setup(mission);
    Make<SuperWorkerTriviaUI>(canvas, "ui/leaders/trivia", mouth)
        .Setup(*leader.Owner().Get<production::LeaderTrivia>());
}

void ReadyLeaderSign::OnCreate()
{
    button->OnClick.Always([] {
        if (!PersistentUI::Current()->Find<CommandTableUI>()->CollectionCenterTab().Interactable()) {
            return; // somebody leads the player elsewhere
        }
        // The collection is opened before a card is selected in it. Who waits is asked at the tap,
        // not remembered from the last Evaluate.
        core::Get<production::CollectionCenter>().Open();
        PersistentUI::Current()->Find<CollectionCenterUI>()->CardCollection().SelectWorker(WhoWaits());
    });
}

// The last call sets the first state, because the events only tell of changes that come later.
void ReadyLeaderSign::Setup(production::Mission& itsMission)
{
    mission = itsMission;
    auto& leaders = core::Get<production::SuperWorkerManager>();
    subscriptions += mission->info->OnSuperWorkerChange.Subscribe([this] { Evaluate(); });
    subscriptions +=
        leaders.OnSuperWorkerUpgraded.Subscribe([this](production::SuperWorker&) { Evaluate(); });
    subscriptions += economy::Player::Current().inventory.OnSuperWorkersObtained.Subscribe(
        [this](const economy::ItemReference&, int) { Evaluate(); });
    subscriptions += core::Tutorial().OnSequenceAdvance.Subscribe([this] { Evaluate(); });
    Evaluate();
}

// A locked leader whose cards are complete wins at once. The first idle one is only kept in case
// none is found: with an idle leader listed before a complete one, the complete one is still
// returned.
std::string ReadyLeaderSign::WhoWaits()
{
    std::string idle;
    for (const production::SuperWorkerView& leader : core::Get<production::CollectionCenter>().AllWorkers()) {
        if (!leader.IsUnlocked() && leader.IsComplete()) {
            return leader.Id();
        }
        if (leader.IsUnlocked() && !leader.IsAssigned() && idle.empty()) {
            idle = leader.Id();
        }
    }
    return idle;
}

void ReadyLeaderSign::Evaluate()
{
    // The result can be null when nobody waits. The text then falls to the second choice, which
    // isn't seen, as the sign is hidden below.
    const auto leader = core::Get<production::SuperWorkerManager>().GetSuperWorker(WhoWaits());
    text->SetText(foundation::Translate(leader && leader->IsUnlocked() ? "Main/leader_needs_post"
                                                                       : "Main/crates_ready_unlock"));
    // All three must hold: the hangar has no leader of its own, the tutorial has reached the step,
    // and somebody waits.
    Owner().SetActive(mission->info->SuperWorker().IsDefault() &&
                      core::Tutorial().WasStepTriggered(core::TutorialStepId::NewLeaderUnlocked) &&
                      !WhoWaits().empty());
}

} // namespace ui
