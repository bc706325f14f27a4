#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/event.h"

#include <functional>
#include <string>
#include <vector>

namespace core {
class GameSession;
}

namespace ui {

class UniverseMap;

/// Tells the player who and what a new place brings him, once the map has celebrated it.
class UnlockFeedback {
public:
    UnlockFeedback(core::GameSession& session, UniverseMap& map);

    // At the unlock itself, before the player is told
    engine::Event<const std::string&> OnLeaderUnlocked;
    engine::Event<> OnResearchUnlocked;

private:
    void Collect(core::HangarId hangar);
    void Show();

    std::vector<std::function<void()>> waiting;
    engine::Subscriptions subscriptions;
};

} // namespace ui
