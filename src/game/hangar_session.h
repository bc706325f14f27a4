#pragma once

#include "core/session.h"

namespace game {

/// Builds the scene of the hangar on screen, keeps it saved, and takes it down again.
class HangarSession final : public core::HangarSession {
public:
    explicit HangarSession(core::GameInfo& info);

    void BuildGameScene(engine::Object& session);
    void DestroySpaceCenterContext();

private:
    void HandlePause(bool paused);
    void ApplyIdleReward();

    engine::Subscriptions subscriptions;
};

} // namespace game
