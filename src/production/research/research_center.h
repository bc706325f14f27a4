#pragma once

#include "production/research/research_set.h"

#include <memory>

namespace core {
class GameInfo;
}

namespace production {

/// All that is researched in the running game.
class ResearchCenter {
public:
    explicit ResearchCenter(core::ResearchListModel& saved);

    /// After a level was bought, wherever.
    engine::Event<const Research&> OnResearchUpgraded;

    /// Serve every hangar.
    ResearchSet& Global() { return global; }
    /// Makes the researches of a hangar; the hangar keeps them.
    std::shared_ptr<ResearchSet> MakeFor(core::GameInfo& hangar);

private:
    void Follow(ResearchSet& set);
    void HandleUpgrade(const Research& research);

    ResearchSet global;
    engine::Subscriptions subscriptions;
};

/// What a research of the whole game adds beyond the hangars: to the dog's boost, the wheel's prizes, the
/// time away. 0 without it.
float GlobalBonus(core::ResearchId id);

} // namespace production
