#include "tutorial/steps/new_pages.h"

#include "boosts/roulette/boost_roulette.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "foundation/data/enum.h"
#include "production/launch/is_launching.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "production/research/research_set.h"
#include "production/research/research_table.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "screens/leaders/leader_detail_ui.h"
#include "screens/leaders/selected_leader_card.h"
#include "screens/roulette/roulette_badge.h"
#include "tutorial/steps/hangar.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <optional>

namespace tutorial {

using engine::Routine;
using engine::Seconds;
using engine::Until;
using production::Mission;

namespace {

const Spot Tab("Footer/{}/Tab");
const Spot WheelBadge("Roulette/Badge");
const Spot Wheel("roulette/Wheel");
const Spot SpinWheel("roulette/Spin");
const Spot StopWheel("roulette/Stop");
const Spot BuyResearch("ResearchCenter/Local/Buy");
const Spot Supply("MissionCenter/Cards/{}/Action");
const Spot Supplies("MissionCenter/SuppliesTab");
const Spot DailyMissions("MissionCenter/Daily");
const Spot LeaderCard("LeadersPage/Cards/{}");
const Spot AboutChosenLeader("SelectedCard/Info");
const Spot UpgradeChosenLeader("SelectedCard/Upgrade");
const Spot OtherLeader("LeaderPage/Close");
const Spot TrainSkill("LeaderPage/Skills/Skill{}/Train");
const Spot ConfirmTraining("CurrencyConfirmationUI/Confirm");

using ChooseTab = ui::CommandTableTab& (ui::CommandTableUI::*)() const;

ui::CommandTableTab& Find(ChooseTab choose)
{
    return (ui::PersistentUI::Current()->Find<ui::CommandTableUI>()->*choose)();
}

Guide::Condition IsOpen(ChooseTab choose)
{
    return [&tab = Find(choose)] { return tab.IsOpen(); };
}

/// Once that much of the rocket stands, there is time to look around.
Routine Leisure(float share = RocketBeforeNews)
{
    const auto hasBegun = InMission([share](const Mission& mission) {
        return mission.objectives->RocketBuild().CompletionRatio() >= share;
    });
    while (!hasBegun() || !Guide::IsCalm() ||
           core::Tutorial().InProgress(core::TutorialStepId::NewLeaderUnlocked)) {
        co_await Seconds{1};
    }
}

struct NewPage {
    ChooseTab tab;
    std::string name; // of the tab
    std::string news;
};

/// How far a new page has come, by the substep.
enum { Unlocked = 1, Told, Paid };

/// Opens its tab, shows the way for a moment, and ends when the player goes there, whenever that is.
Routine Introduce(Guide& guide, NewPage page)
{
    const auto isOpen = IsOpen(page.tab);
    if (guide.Substep() < Told && !isOpen()) {
        co_await Leisure();
        guide.Substep() = Unlocked;
        Find(page.tab).SetLocked(false);
        co_await guide.Remark(
            {.term = page.news, .needless = isOpen, .shown = {.targets = {Tab.For(page.name)}}});
        guide.Substep() = Told;
    }
    co_await Until{isOpen};
}

/// What a leader could be taught with the skill points that there are.
struct Lesson {
    std::string leader;
    economy::WorkerBoostEffect skill;
};
std::optional<Lesson> FindLesson()
{
    const int points = economy::Player::Current().skillCurrencyWallet.Current();
    for (const auto& [id, leader] : core::Get<production::SuperWorkerManager>().AllSuperWorkers()) {
        for (const economy::ActiveAbilityInfo& skill : leader->Balance().Actives()) {
            const std::optional<int> price =
                leader->IsUnlocked() ? leader->SkillUpgradeCost(skill.id) : std::nullopt;
            if (price && *price <= points) {
                return Lesson{id, skill.id};
            }
        }
    }
    return {};
}

} // namespace

Routine ShowWheel(Guide& guide)
{
    const auto isOpen = [] { return IsSeen(Wheel); };
    const auto begun = std::make_shared<bool>(false);
    const auto listening = core::Get<boosts::BoostRoulette>().OnSpin.Subscribe(
        [begun](const boosts::BoostRoulette::Slice&) { *begun = true; });
    if (guide.Substep() == 0) {
        constexpr float half = 0.5f;
        constexpr int first = 5; // launches; one later it is there in any case
        auto& badge = *ui::PersistentUI::Current()->Find<ui::RouletteNotificationBadge>();
        engine::Lock early = RocketsLaunched() == first ? badge.hidden.Hold() : engine::Lock();
        co_await Leisure(half);
        early.End();
        while (!IsSeen(WheelBadge)) {
            co_await Seconds{1};
        }
        const engine::Lock awake = badge.calling.Hold();
        co_await guide.Remark({.term = "Main/tutorial_gear_of_fortune_01",
                               .needless = isOpen,
                               .fits = Guide::IsCalm,
                               .shown = {.targets = {WheelBadge}}});
        guide.Substep() = 1;
    }
    // Most read to the end first, or tap him away. Whoever flies on without the wheel is left in peace.
    while (!isOpen() && !production::IsLaunching()) {
        co_await Seconds{0.25};
    }
    if (isOpen() && !*begun) {
        co_await guide.SayHere("Main/tutorial_gear_of_fortune_02", "happy");
    }
    co_await guide.Lead({.targets = {SpinWheel}}, [=] { return !isOpen() || *begun || IsSeen(StopWheel); });
    co_await guide.Lead({.targets = {StopWheel}},
                        [=] { return !isOpen() || (*begun && !IsSeen(StopWheel)); });
}

Routine ShowMissions(Guide& guide)
{
    const auto isOpen = IsOpen(&ui::CommandTableUI::ChallengeCenterTab);
    co_await Introduce(
        guide, {&ui::CommandTableUI::ChallengeCenterTab, "Missions", "Main/tutorial_missions_center_01"});
    co_await Until{[isOpen] { return !isOpen() || IsSeen(DailyMissions); }};
    if (isOpen()) {
        co_await guide.SayHere("Main/tutorial_missions_center_02", "happy");
    }
    co_await LeadBack(guide, &ui::CommandTableUI::ChallengeCenterTab, "Missions");
}

Routine ShowResearch(Guide& guide)
{
    const auto isOpen = IsOpen(&ui::CommandTableUI::ResearchCenterTab);
    co_await Introduce(
        guide, {&ui::CommandTableUI::ResearchCenterTab, "Research", "Main/tutorial_research_center_01"});
    const auto hasTried = InMission([](const Mission& mission) {
        return std::ranges::any_of(mission.info->researches->Researches(),
                                   [](const production::Research& research) { return research.Level() > 0; });
    });
    const Mission& mission = core::Get<Mission>();
    const auto& researches = mission.info->researches->Researches();
    if (!researches.empty() && !hasTried()) {
        // Nobody saves for something that he doesn't know.
        TopUp(guide, mission.wallet->Current() + researches.front().Price().value, Paid);
    }
    if (!hasTried()) {
        co_await guide.SayHere("Main/tutorial_research_center_02", "happy");
    }
    co_await guide.Lead({.targets = {BuyResearch}}, [=] { return hasTried() || !isOpen(); });
    co_await LeadBack(guide, &ui::CommandTableUI::ResearchCenterTab, "Research");
}

Routine TellOfNewResearch(Guide& guide)
{
    // The substep keeps in how many places he has done so; the first one brings none.
    const core::GameSession& session = *core::GameSession::Current();
    const auto& places = session.Model().availableHangars;
    const auto& researches = production::ResearchTable::Instance();
    const core::HangarId last =
        std::ranges::max(researches.researches, {}, &production::ResearchRow::unlockAt).unlockAt;
    const auto isNew = [&] {
        return static_cast<int>(places.size()) > std::max(guide.Substep(), 1) &&
               researches.IsOpenedBy(places.back());
    };
    while (isNew() || session.HighestHangar() < last) {
        while (!isNew()) {
            co_await Seconds{1};
        }
        // Most players look in on their old crews first.
        const auto isThere = [&places] {
            const core::HangarSession* hangar = core::HangarSession::Current();
            return hangar && hangar->Info().HangarId() == places.back() && Guide::IsCalm();
        };
        co_await Until{isThere};
        const auto known = static_cast<int>(places.size());
        co_await guide.Remark({.term = "Main/tutorial_new_researches_01",
                               .needless = IsOpen(&ui::CommandTableUI::ResearchCenterTab),
                               .fits = isThere});
        guide.Substep() = known;
    }
}

Routine ClaimSupplies(Guide& guide)
{
    const auto& supplies = core::Get<progression::ArtifactObjectiveManager>();
    const auto canClaim = [&supplies](const auto& entry) { return supplies.CanUpgrade(entry.first); };
    const auto claimed = std::make_shared<bool>(false);
    const auto listening =
        core::Get<progression::ArtifactObjectiveManager>().OnArtifactResourceUpgraded.Subscribe(
            [claimed](core::ArtifactResource) { *claimed = true; });
    while (!supplies.CanUpgradeAny() || !Guide::IsCalm()) {
        co_await Seconds{1};
    }
    const auto ready = std::ranges::find_if(supplies.ResourcesByPlanet(), canClaim);
    const std::string card(foundation::EnumName(ready->first));
    co_await guide.Lead({.targets = {Supply.For(card), Supplies, Tab.For("Missions").When(Guide::IsCalm)},
                         .term = "Main/tutorial_resource_mission_01",
                         .told = 1},
                        [claimed] { return *claimed; });
}

Routine TeachLeader(Guide& guide)
{
    while (!FindLesson() || !Guide::IsCalm()) {
        co_await Seconds{1};
    }
    const Lesson lesson = *FindLesson();
    const auto learnt = std::make_shared<bool>(false);
    const auto listening = core::Get<production::SuperWorkerManager>().OnSuperWorkerSkillUpgraded.Subscribe(
        [learnt](production::SuperWorker&, economy::WorkerBoostEffect) { *learnt = true; });
    const Spot train = TrainSkill.For(static_cast<std::size_t>(lesson.skill));
    const auto& hud = *ui::PersistentUI::Current();
    const auto isChosen = [card = hud.Find<ui::SelectedWorkerCard>(), &lesson] {
        return card->Leader() && card->Leader()->Id() == lesson.leader;
    };
    const auto isThere = [page = hud.Find<ui::SuperWorkerDetailUI>(), &lesson] {
        return page->IsOpen() && page->WorkerInfo()->Id() == lesson.leader;
    };
    const auto isElsewhere = [isThere] { return !isThere(); };
    const auto isInVain = [learnt] { return *learnt || !FindLesson(); };
    co_await guide.Lead({.targets = {OtherLeader.When(isElsewhere), AboutChosenLeader.When(isChosen),
                                     UpgradeChosenLeader.When(isChosen), LeaderCard.For(lesson.leader),
                                     Tab.For("Leaders").When(Guide::IsCalm)},
                         .term = "Main/tutorial_upgrade_leader_01",
                         .told = 1},
                        [=] { return isInVain() || isThere(); });
    co_await guide.Remark({.term = "Main/tutorial_upgrade_leader_02",
                           .needless = [=] { return isInVain() || isElsewhere(); },
                           .shown = {.targets = {ConfirmTraining, train}}});
}

} // namespace tutorial
