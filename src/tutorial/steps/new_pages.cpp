#include "tutorial/steps/new_pages.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "foundation/data/enum.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "production/research/research_set.h"
#include "production/research/research_table.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "tutorial/steps/hangar.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>

namespace tutorial {

using engine::Routine;
using engine::Seconds;
using engine::Until;
using production::Mission;

namespace {

using ChooseTab = ui::CommandTableTab& (ui::CommandTableUI::*)() const;

ui::CommandTableTab& Tab(ChooseTab choose)
{
    return (ui::PersistentUI::Current()->Find<ui::CommandTableUI>()->*choose)();
}

Guide::Condition IsOpen(ChooseTab choose)
{
    return [choose] { return Tab(choose).IsOpen(); };
}

/// Once a third of the rocket stands, there is time to look around.
Routine Leisure()
{
    constexpr float share = 0.3f;
    const auto hasBegun = InMission(
        [](const Mission& mission) { return mission.objectives->RocketBuild().CompletionRatio() >= share; });
    while (!hasBegun() || !Guide::IsCalm() ||
           core::Tutorial().InProgress(core::TutorialStepId::NewLeaderUnlocked)) {
        co_await Seconds{1};
    }
}

struct NewPage {
    ChooseTab tab;
    std::string path; // of the tab's button
    std::string news;
};

/// Opens its tab, shows the way for a moment, and ends when the player goes there, whenever that is.
Routine Introduce(Guide& guide, NewPage page)
{
    const auto isOpen = IsOpen(page.tab);
    if (guide.Substep() == 0 && !isOpen()) {
        co_await Leisure();
        guide.Substep() = 1;
        Tab(page.tab).SetLocked(false);
        const auto aim = guide.PointAt({.targets = {page.path}});
        co_await guide.Remark(page.news, isOpen);
    }
    co_await Until{isOpen};
}

bool IsSeen(std::string_view path)
{
    return !engine::ui::FindAll(path).empty();
}

} // namespace

Routine ShowWheel(Guide& guide)
{
    while (!IsSeen("Roulette/Badge")) {
        co_await Seconds{1};
    }
    co_await Leisure();
    const auto isOpen = [] { return IsSeen("roulette/Spin"); };
    {
        const auto aim = guide.PointAt({.targets = {"Roulette/Badge"}});
        co_await guide.Remark("Main/tutorial_gear_of_fortune_01", isOpen);
    }
    if (isOpen()) {
        const auto aim = guide.PointAt({.targets = {"roulette/Spin"}});
        co_await guide.Remark("Main/tutorial_gear_of_fortune_02", [isOpen] { return !isOpen(); });
    }
}

Routine ShowMissions(Guide& guide)
{
    const auto isOpen = IsOpen(&ui::CommandTableUI::ChallengeCenterTab);
    co_await Introduce(guide, {&ui::CommandTableUI::ChallengeCenterTab, "Footer/Missions/Tab",
                               "Main/tutorial_missions_center_01"});
    co_await guide.Remark("Main/tutorial_missions_center_02", [isOpen] { return !isOpen(); });
}

Routine ShowResearch(Guide& guide)
{
    const auto isOpen = IsOpen(&ui::CommandTableUI::ResearchCenterTab);
    co_await Introduce(guide, {&ui::CommandTableUI::ResearchCenterTab, "Footer/Research/Tab",
                               "Main/tutorial_research_center_01"});
    const auto hasTried = InMission([](const Mission& mission) {
        return std::ranges::any_of(mission.info->researches->Researches(),
                                   [](const production::Research& research) { return research.Level() > 0; });
    });
    const Mission& mission = core::Get<Mission>();
    const auto& researches = mission.info->researches->Researches();
    if (!researches.empty() && !hasTried()) {
        // Nobody saves for something that he doesn't know.
        constexpr int paid = 2;
        TopUp(guide, mission.wallet->Current() + researches.front().Price().value, paid);
    }
    co_await guide.Lead({.targets = {"ResearchCenter/Local/Buy"}, .term = "Main/tutorial_research_center_02"},
                        [=] { return hasTried() || !isOpen(); });
}

Routine ShowNewResearches(Guide& guide)
{
    // The substep keeps for how many hangars that has been told; the first one's came with the research
    // itself.
    const core::GameSession& session = *core::GameSession::Current();
    const auto& hangars = session.Model().availableHangars;
    const auto& table = production::ResearchTable::Instance();
    const core::HangarId last =
        std::ranges::max(table.researches, {}, &production::ResearchRow::unlockAt).unlockAt;
    const auto told = [&guide] { return std::max(guide.Substep(), 1); };
    const auto isNew = [&] { return static_cast<int>(hangars.size()) > told(); };
    while (isNew() || session.HighestHangar() < last) {
        while (!isNew()) {
            co_await Seconds{1};
        }
        co_await Guide::Calm(); // in the new hangar, if he went there
        const auto hasBrought =
            std::find_if(hangars.rbegin(), hangars.rend() - told(),
                         [&table](core::HangarId hangar) { return table.IsOpenedBy(hangar); });
        const bool isNews = hasBrought != hangars.rend() - told();
        const std::string place = isNews ? hasBrought->ToString() : "";
        guide.Substep() = static_cast<int>(hangars.size());
        if (isNews) {
            co_await guide.Remark("Main/tutorial_new_researches_" + place,
                                  IsOpen(&ui::CommandTableUI::ResearchCenterTab));
        }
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
    co_await guide.Lead(
        {.targets = {"MissionCenter/Cards/" + card, "MissionCenter/SuppliesTab", "Footer/Missions/Tab"},
         .term = "Main/tutorial_resource_mission_01"},
        [claimed] { return *claimed; });
}

Routine TeachLeader(Guide& guide)
{
    const auto& leaders = core::Get<production::SuperWorkerManager>();
    const auto learnt = std::make_shared<bool>(false);
    const auto listening = core::Get<production::SuperWorkerManager>().OnSuperWorkerSkillUpgraded.Subscribe(
        [learnt](production::SuperWorker&, economy::WorkerBoostEffect) { *learnt = true; });
    const auto canLearn = [&leaders] {
        return economy::Player::Current().skillCurrencyWallet.Current() > 0 &&
               std::ranges::any_of(leaders.AllSuperWorkers(),
                                   [](const auto& entry) { return entry.second->IsUnlocked(); });
    };
    while (!canLearn() || !Guide::IsCalm()) {
        co_await Seconds{1};
    }
    const auto isInside = [learnt] { return *learnt || IsSeen("LeaderPage/Skills"); };
    co_await guide.Lead(
        {.targets = {"LeadersPage/Assigned/Info", "LeadersPage/Assigned/Upgrade", "Footer/Leaders/Tab"},
         .term = "Main/tutorial_upgrade_leader_01"},
        isInside);
    co_await guide.Lead(
        {.targets = {"currency_confirmation/Confirm", "LeaderPage/Skills/Train", "LeadersPage/Assigned/Info",
                     "LeadersPage/Assigned/Upgrade", "Footer/Leaders/Tab"},
         .term = "Main/tutorial_upgrade_leader_02"},
        [learnt] { return *learnt; });
}

} // namespace tutorial
