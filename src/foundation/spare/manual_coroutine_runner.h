#pragma once

#include "engine/routine/routine.h"

#include <functional>
#include <utility>

namespace foundation {

/// Holds one routine that goes on only when it is told to, whatever it waits for.
class ManualCoroutineRunner {
public:
    ~ManualCoroutineRunner() { StopCoroutine(); }

    /// Asked after each step of MoveToEnd; true leaves the rest undone.
    std::function<bool()> moveToEndBreak;

    void StartCoroutine(engine::Routine routine);
    void StopCoroutine();
    bool IsRunning() const { return waiting || run.IsRunning(); }

    /// One step. False once the routine has ended.
    bool MoveNext();
    void MoveToEnd();

private:
    engine::Routine held;
    engine::RoutineHandle run;
    bool waiting = false; ///< for its first step
};

} // namespace foundation
