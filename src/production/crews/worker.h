#pragma once

#include "economy/leaders/leader_config.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "foundation/number/number.h"

#include <glm/vec3.hpp>

#include <functional>

namespace production {

class BaseWorkArea;
class WorkBench;
class WorkBenchPivot;

/// Carries goods from the source of his work area to its sink, one round after the other. Every round is one
/// routine; nothing in the hangar is earned without somebody walking.
class Worker : public engine::Component {
public:
    /// What a worker is doing, for those who draw him.
    enum class Activity { Idle, Walk, Load, Work, Celebrate, Dance, Float, Panic };
    struct Pose {
        Activity activity = Activity::Idle;
        bool loaded = false;
        bool facesRight = false;
        float speed = 0;    // of the walk, in units a second
        float progress = 0; // of the walk, the loading or the work
    };

    engine::Event<Worker&> OnWorkCycleCompleted;
    /// Somebody has worked off this load, before any bonus, on the given trip (the first is 0).
    engine::Event<Worker&, const foundation::Number&, int> OnLoadWorkedOff;

    virtual void Setup(BaseWorkArea& workArea, const economy::WorkerInfo& workerInfo, int index);
    virtual void SetWorkbenchPivots();
    void ReleaseWorkbenchPivots();

    /// Begins a round, unless there is nothing to carry.
    void StartWork(bool skipInitialWork = false);
    void LookForWork(bool skipInitialWork = false);
    void StopWork();
    /// Leaves his work for something else, until he is sent back to it.
    void Perform(Activity activity);
    /// The same with a routine that says what he does, and which may let him move.
    void Perform(std::function<engine::Routine()> act);
    /// In a straight line, in the parent's space.
    engine::Routine MoveTo(glm::vec3 place, float seconds, Activity manner);

    BaseWorkArea& WorkArea() const { return *area; }
    const economy::WorkerInfo& Info() const { return info; }
    int SlotIndex() const { return slotIndex; }
    bool IsWorking() const { return working; }
    const foundation::Number& CurrentLoad() const { return currentLoad; }
    const Pose& CurrentPose() const { return pose; }
    int WorkTripCount() const { return workTripCount; }

    /// What he earned last, for the text above his head.
    struct Income {
        foundation::Number amount;
        float visibleMultiplier = 1;
        int count = 0;
    };
    const Income& LastIncome() const { return income; }
    void ShowIncome(const foundation::Number& amount, float visibleMultiplier);

    /// Seconds, and what one worker can carry.
    float LoadTime() const;
    virtual float UnloadTime() const;
    virtual float RoundTripTime() const;
    const foundation::Number& LoadCapacity() const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual bool HasWork() const;
    virtual engine::Routine DoInitialWork();
    virtual engine::Routine DoWork();
    virtual void OnSourceWork(WorkBench& bench);
    virtual void OnSinkWork(WorkBench& bench);

    engine::Routine WorkOnSource();
    engine::Routine WorkOnSink(engine::Ref<WorkBench> bench, engine::Ref<WorkBenchPivot> pivot);
    engine::Routine GoToBench(engine::Ref<WorkBench> bench, engine::Ref<WorkBenchPivot> pivot);
    virtual float WalkTime() const { return RoundTripTime() / 2; }
    void CompleteCycle();
    void Act(Activity activity);

    engine::Ref<BaseWorkArea> area;
    engine::Ref<WorkBenchPivot> sourcePivot;
    engine::Ref<WorkBenchPivot> sinkPivot;
    foundation::Number currentLoad;
    bool goingToCollect = false; // starts a round even when there is nothing to carry yet
    bool movesOnlyUpAndDown = false;
    Pose pose;

private:
    void SetOff(const glm::vec3& place, float seconds, Activity manner);
    engine::Routine Spend(float seconds);
    void ShowProgress(float progress);

    economy::WorkerInfo info;
    Income income;
    int slotIndex = -1;
    int workTripCount = 0;
    bool working = false;
    bool initialWork = true;
    engine::RoutineHandle cycle;

    bool moving = false;
    glm::vec3 walkStart{0}; // in the parent's space
    glm::vec3 walkEnd{0};
    double spendingSince = 0;
    float spendingLength = 0;
};

} // namespace production
