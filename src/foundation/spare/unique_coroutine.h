#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <cstdint>
#include <functional>
#include <memory>

namespace foundation {

/// One purpose, one routine: starting it again stops the run before. It ends with this object and with its
/// host, and may restart or stop itself from any of its own steps.
class UniqueCoroutine final : public engine::Trackable {
public:
    UniqueCoroutine() = default;
    explicit UniqueCoroutine(engine::Component& itsHost) : host(itsHost) {}
    ~UniqueCoroutine() { Stop(); }

    [[nodiscard]] static std::unique_ptr<UniqueCoroutine> StartNew(engine::Component& host,
                                                                   engine::Routine routine);

    /// Leaves a present run alone.
    void Setup(engine::Component& newHost) { host = newHost; }
    bool IsHostSet() const { return static_cast<bool>(host); }
    /// Whether the host's object is active: on another one nothing runs.
    bool CanStart() const;

    /// Throws std::logic_error without a host.
    void Start(engine::Routine routine);
    /// Takes a lambda that returns a Routine and keeps its captures alive for as long as it runs.
    void Start(std::function<engine::Routine()> routine);
    /// Raises no event.
    void Stop();
    /// Also true inside the first step.
    bool IsRunning() const { return starting || run.IsRunning(); }

    /// Raised when a run has come to its own end, not when it was stopped or failed.
    engine::Event<> OnCoroutineFullyExecuted;

private:
    template <class Source>
    void Begin(Source source);
    template <class Source>
    static engine::Routine Run(engine::Ref<UniqueCoroutine> owner, std::uint64_t number, Source source);
    void Finish(std::uint64_t number);

    engine::Ref<engine::Component> host;
    engine::RoutineHandle run;
    /// Tells the present run from those before, which may still be in the middle of their last step.
    std::uint64_t runNumber = 0;
    bool starting = false;
};

} // namespace foundation
