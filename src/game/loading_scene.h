#pragma once

#include "engine/scene/component.h"

namespace game {

/// Shows the logos while the game starts. After a reload only the loading itself takes time.
class LoadingScene final : public engine::Component {
public:
    /// Defines the scenes that the game starts through.
    static void DefineScenes();

    void OnStart() override;

private:
    engine::Routine Load();
    engine::Routine AskAfterFailure();

    static bool loadedOnce;
};

} // namespace game
