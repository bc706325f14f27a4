#pragma once

#include "production/mission/hangar_modifiers_manager.h"
#include "production/research/research.h"

#include <deque>

namespace production {

/// The researches of one hangar, or those that serve every hangar, and the bonuses that they give.
class ResearchSet final : public ModifierSource {
public:
    /// `hangar` is Invalid for those of the whole game. The saved list must outlive the set.
    ResearchSet(core::ResearchListModel& saved, core::HangarId hangar);

    /// After a level was bought, with its bonus in force.
    engine::Event<const Research&> OnUpgrade;

    /// In the order in which they became available. They stay where they are for as long as the set.
    const std::deque<Research>& Researches() const { return researches; }
    /// 0 for one that isn't there.
    float BonusOf(core::ResearchId id) const;

    /// Adds what the player's farthest hangar has made available.
    void Refresh();
    /// Buys one level. False, and nothing has changed, when there is none left or the player can't pay.
    bool Upgrade(core::ResearchId id);

private:
    void Evaluate();

    core::ResearchListModel& model;
    core::HangarId hangar;
    std::deque<Research> researches;
};

} // namespace production
