/*
 * Stores how far the player has come in the tutorial. An ordered sequence needs only a counter of
 * steps done, while the dynamic sequence keeps a record with its own substep and completion for
 * each step in its list. TutorialModel holds both kinds, and the Describe lists give them their
 * stored form.
 */
#pragma once

#include "core/save/record_list.h"
#include "engine/data/fields.h"

#include <string>

namespace core {

// Listed in records without a range, so a loaded number that isn't named here passes the range
// check. Code that branches on it has to expect one.
enum class TutorialSequenceId { Invalid = -2, Start = -1, Main = 0, Dynamic = 1 };

// The numbers are those of saves; the names are those of the remote settings and of analytics.
enum class TutorialStepId {
    Invalid = -2,
    Start = -1,

    GreetPlayerGalaxy = 0,
    EnterFirstSpaceCenter = 1,
    HireDeliverer = 2,
    HireElevator = 3,
    HireEngineer = 4,
    RocketBuildGoal = 5,
    UpgradePlatform = 6,
    BuyPayload = 7,
    LaunchFirstRocket = 8,
    FirstPlanetProgress = 9,
    NewPlatformTutorialStep = 10,
    NewLeaderUnlocked = 11,
    OneMoreLaunch = 12,
    UseBattery = 13,
    NewPlanetUnlock = 14,

    // The numbers from 15 to 99 are unused. A new step needs a number of its own, because those in
    // use already stand in saves.
    EnableElevatorDelivererButtons = 100,
    HelpWithCoreLoop = 101,
    HelpWithBottleneck = 102,
    FirstAdCurrency = 103,
    HelpLaunch = 104,
    MissionCenter = 105,
    UpgradeLeader = 106,
    GearOfFortune = 107,
    ResourceMission = 108,
    ResearchCenter = 109,
    FacebookInvite = 110,
    HelpWithPayload = 111,
    FirstDynamicEvent = 112,
    HelpWithElevatorBottleneck = 113,
    HelpWithDelivererBottleneck = 114,
    BatteriesUnused = 115,
    NewResearches = 116,
    SecondAdCurrency = 117
};

/// How far an ordered sequence has come.
struct TutorialSequenceModel {
    TutorialSequenceId sequenceId = TutorialSequenceId::Start;
    // -1 means that no step is done. Its range below has to let -1 in: the usual one starts at 0,
    // and an untouched sequence would load as if its first step were complete.
    int lastCompletedStep = -1; // in the order of play
    int currentSubStep = 0;
    bool completed = false;

    TutorialSequenceModel() = default;
    explicit TutorialSequenceModel(TutorialSequenceId id) : sequenceId(id) {}

    // -1 gives 0 and 4 gives 5. Nothing here stops it at the number of steps, so after the last
    // one it points past the end.
    int CurrentStep() const { return lastCompletedStep + 1; }
    std::string ToString() const;

    static void Describe(auto& self, auto& fields)
    {
        fields("sequenceId", self.sequenceId);
        // The key of old saves, whatever it says.
        fields("currentStep", self.lastCompletedStep, engine::Within{-1, 1000});
        fields("currentSubStep", self.currentSubStep);
        fields("completed", self.completed);
    }
};

struct DynamicSequenceStepModel {
    TutorialStepId stepId = TutorialStepId::Invalid;
    int substep = 0;
    bool completed = false;

    DynamicSequenceStepModel() = default;
    // The substep stays 0, even for a step that is made as completed.
    DynamicSequenceStepModel(TutorialStepId id, bool isCompleted) : stepId(id), completed(isCompleted) {}

    static void Describe(auto& self, auto& fields)
    {
        fields("stepId", self.stepId);
        fields("substep", self.substep);
        fields("completed", self.completed);
    }
};

struct TutorialDynamicSequenceModel {
    // The list itself doesn't keep a step from appearing twice; whoever adds one has to look
    // first.
    RecordList<DynamicSequenceStepModel> steps;

    static void Describe(auto& self, auto& fields) { fields("steps", self.steps); }
};

struct TutorialModel {
    RecordList<TutorialSequenceModel> sequences;
    TutorialDynamicSequenceModel dynamicSequence;

    static void Describe(auto& self, auto& fields)
    {
        fields("sequences", self.sequences);
        fields("dynamicSequence", self.dynamicSequence);
    }
};

} // namespace core
