#include "core/save/hangar_models.h"
#include "core/save/hangar_rules.h"
#include "production/mission/objective_manager.h"

#include <doctest/doctest.h>

#include <string>

using namespace production;
using economy::CurrencyEarnSource;
using enum core::ObjectiveStateEnum;
using enum core::RocketBuildObjectiveStateEnum;
using foundation::Number;

namespace {

struct Mission {
    Mission()
    {
        core::Rules().buildGoal = [](core::HangarId, int mission) { return Number(100 * (mission + 1)); };
        objectives.OnObjectiveStart.Always([this](auto state) { Note('s', state); });
        objectives.OnObjectiveCompleted.Always([this](auto state) { Note('c', state); });
        objectives.OnSubObjectiveStart.Always([this](auto state) { Note('S', state); });
        objectives.OnSubObjectiveCompleted.Always([this](auto state) { Note('C', state); });
        objectives.OnUpdateProgress.Always([this](const Number&, const Number&) { ++updates; });
    }
    ~Mission() { core::Rules() = {}; }

    void Note(char what, auto state) { trace += what + std::to_string(static_cast<int>(state)) + ' '; }
    std::string TakeTrace() { return std::exchange(trace, {}); }
    double Progress() const { return info.CurrentRocketBuildObjective()->current.ToDouble(); }

    core::GameInfo info{std::make_shared<core::GameInfoModel>()};
    ObjectiveManager objectives{info};
    std::string trace;
    int updates = 0;
};

} // namespace

TEST_CASE("A mission runs from the payload to its end, each event in its place")
{
    Mission mission;
    ObjectiveManager& objectives = mission.objectives;
    objectives.Initialize();
    objectives.StartProgress();
    CHECK(mission.TakeTrace() == "s0 ");
    CHECK_FALSE(objectives.IsFuelPhase());

    objectives.UpdateProgress(Number(66), CurrencyEarnSource::Engineer);
    CHECK_FALSE(objectives.IsFuelPhase());
    for (const auto gift : {CurrencyEarnSource::Tutorial, CurrencyEarnSource::CurrencyExchange,
                            CurrencyEarnSource::RandomEventReward, CurrencyEarnSource::DynamicEvent}) {
        objectives.UpdateProgress(Number(5), gift);
    }
    CHECK(mission.Progress() == 66);
    objectives.UpdateProgress(Number(1), CurrencyEarnSource::IdleReward);
    CHECK(objectives.IsFuelPhase());

    // Whatever comes in, this phase waits for the payload; then the full goal ends the build at once.
    objectives.UpdateProgress(Number(1000), CurrencyEarnSource::Engineer);
    objectives.CompleteLaunch();
    CHECK(mission.Progress() == 100);
    CHECK(mission.TakeTrace() == "");
    objectives.CompletePayload();
    CHECK(mission.TakeTrace() == "C0 S1 C1 s2 c0 ");

    objectives.CompletePayload();
    objectives.CompleteMission();
    objectives.CompleteLaunch();
    objectives.CompleteLaunch();
    CHECK(mission.TakeTrace() == "s3 c2 ");
    objectives.CompleteMission();
    CHECK(mission.TakeTrace() == "c3 ");

    const int updates = mission.updates;
    objectives.UpdateProgress(Number(5), CurrencyEarnSource::Engineer);
    CHECK(mission.updates == updates);
    CHECK(mission.info.CurrentObjective()->state == MissionEndObjectiveState);
}

TEST_CASE("A saved mission goes on where it was left")
{
    struct Case {
        int state;
        int subState;
        std::string start;
        int subStateAfter;
        double progress;
    };
    for (const Case& saved : {Case{0, 0, "s0 ", 0, 40}, Case{0, 1, "s0 ", 1, 40}, Case{2, 1, "s2 ", -1, 40},
                              Case{3, 1, "s0 ", 0, 0}, Case{7, 9, "s0 ", 0, 40}}) {
        CAPTURE(saved.state);
        Mission mission;
        mission.info.CurrentObjective()->state = static_cast<core::ObjectiveStateEnum>(saved.state);
        mission.info.CurrentRocketBuildObjective()->state =
            static_cast<core::RocketBuildObjectiveStateEnum>(saved.subState);
        mission.info.CurrentRocketBuildObjective()->current = Number(40);
        mission.objectives.Initialize();
        mission.objectives.StartProgress();
        CHECK(mission.TakeTrace() == saved.start);
        CHECK(static_cast<int>(mission.objectives.CurrentSubState()) == saved.subStateAfter);
        CHECK(mission.Progress() == saved.progress);
    }
}

TEST_CASE("A rocket that an update has put out of reach is ready to fly, and the next one has to be built")
{
    Mission mission;
    mission.objectives.Initialize();
    mission.objectives.UpdateProgress(Number(40), CurrencyEarnSource::Engineer);
    core::Rules().buildGoal = [](core::HangarId, int) { return Number(1000); };
    mission.objectives.Initialize();
    CHECK(mission.objectives.IsIn(RocketBuildObjectiveState));
    CHECK(mission.Progress() == 40);
    core::Rules().buildGoal = [](core::HangarId, int) { return Number(1e13); };
    mission.objectives.Initialize();
    CHECK(mission.objectives.IsIn(RocketLaunchObjectiveState));

    mission.objectives.CompleteLaunch();
    core::Rules().buildGoal = [](core::HangarId, int) { return Number(1e26); };
    mission.objectives.Initialize();
    CHECK(mission.objectives.IsIn(RocketBuildObjectiveState));
    CHECK(mission.Progress() == 0);
}

TEST_CASE("A goal that becomes smaller is completed by the next earning")
{
    Mission mission;
    mission.objectives.Initialize();
    mission.objectives.CompletePayload();
    mission.objectives.UpdateProgress(Number(60), CurrencyEarnSource::Engineer);
    mission.TakeTrace();
    core::Rules().buildGoal = [](core::HangarId, int) { return Number(50); };
    mission.objectives.UpdateGoal();
    CHECK(mission.Progress() == 50);
    CHECK(mission.TakeTrace() == "");
    mission.objectives.UpdateProgress(Number(0.1), CurrencyEarnSource::Engineer);
    CHECK(mission.TakeTrace() == "C1 s2 c0 ");
}

TEST_CASE("Money earned while a phase ends completes nothing twice")
{
    Mission mission;
    mission.objectives.Initialize();
    mission.objectives.CompletePayload();
    mission.TakeTrace();
    mission.objectives.OnSubObjectiveCompleted.Always(
        [&](auto) { mission.objectives.UpdateProgress(Number(500), CurrencyEarnSource::Engineer); });
    mission.objectives.UpdateProgress(Number(100), CurrencyEarnSource::Engineer);
    CHECK(mission.TakeTrace() == "C1 s2 c0 ");
}

TEST_CASE("A goal that a research has brought within reach is reached with the next earning")
{
    Mission mission;
    mission.objectives.Initialize();
    mission.objectives.CompletePayload();
    mission.objectives.UpdateProgress(Number(95), CurrencyEarnSource::Engineer);
    mission.TakeTrace();
    core::Rules().buildGoal = [](core::HangarId, int) { return Number(90); };
    mission.objectives.UpdateGoal();
    CHECK(mission.Progress() == 90);
    CHECK(mission.TakeTrace() == "");
    mission.objectives.UpdateProgress(Number(1), CurrencyEarnSource::Engineer);
    CHECK(mission.TakeTrace() == "C1 s2 c0 ");
}
