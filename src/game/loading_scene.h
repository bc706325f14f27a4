#pragma once

#include "engine/scene/component.h"

namespace game {

/// Shows the logos while the game starts. After a reload only the loading itself takes time.
class LoadingScene final : public engine::Component {
public:
    /// The preference of players who try out the staging servers: they can tell by the version which game
    /// they have started.
    static constexpr const char* StagingKey = "FirebaseStaging";

    /// Defines the scenes that the game starts through.
    static void DefineScenes();

    void OnStart() override;

private:
    engine::Routine Load();
    engine::Routine AskAfterFailure();

    static bool loadedOnce;
};

} // namespace game
