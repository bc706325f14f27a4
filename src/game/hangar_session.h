#pragma once

#include "core/session.h"

namespace game {

/// Builds the scene of the hangar on screen, keeps it saved, and takes it down again.
class HangarSession final : public core::HangarSession {
public:
    explicit HangarSession(core::GameInfo& info);

    void BuildGameScene(engine::Object& session);
    void DestroySpaceCenterContext();
    /// The player is here until now. Does nothing while he is away: that time is counted when he comes back.
    void Stamp();

private:
    void HandlePause(bool paused);
    void ApplyIdleReward();

    engine::Subscriptions subscriptions;
    bool isLeft; // from the start where a reminder has led here, until the game is on the screen again
};

} // namespace game
