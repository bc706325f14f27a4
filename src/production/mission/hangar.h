#pragma once

#include "core/game_info.h"
#include "engine/base/event.h"

#include <memory>
#include <string>

namespace production {

class HangarModifiersManager;
class ResearchSet;
class SuperWorker;

/// A hangar with whoever leads it and what it has researched. Each one of a running game is made as such.
class Hangar final : public core::GameInfo {
public:
    using GameInfo::GameInfo;

    /// For those who got it from a session. Throws std::bad_cast for a bare record.
    static Hangar& Of(core::GameInfo& info) { return dynamic_cast<Hangar&>(info); }
    static const Hangar& Of(const core::GameInfo& info) { return dynamic_cast<const Hangar&>(info); }
    /// Of the hangar on screen.
    static Hangar& Current();

    /// The leader who sits here; the default one where nobody was sent.
    production::SuperWorker& SuperWorker() const { return *superWorker; }
    const std::shared_ptr<production::SuperWorker>& SharedSuperWorker() const { return superWorker; }
    bool HasSuperWorker() const { return superWorker != nullptr; }
    void SetSuperWorker(std::shared_ptr<production::SuperWorker> leader, const std::string& id);
    /// Another leader has taken the place: the bonuses change with him.
    engine::Event<> OnSuperWorkerChange;

    std::shared_ptr<ResearchSet> researches;
    std::shared_ptr<HangarModifiersManager> modifiersManager;

private:
    std::shared_ptr<production::SuperWorker> superWorker;
};

} // namespace production
