#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/minigame/minigame_companion.h"

#include <vector>

namespace production {
class LaunchController;
}

namespace ui {

class MinigameCollectible;

/// Made for one launch. While the rocket rolls to its pad and rises, the companion speaks and the skip button
/// hurries things along; then mishaps appear beside the rocket, one after the other, and mending them pays
/// Space Cash.
class RocketLaunchMinigame : public engine::Component {
public:
    /// A collectible has ended in any launch: whether it was completed.
    static engine::Event<bool>& OnCollectibleExpired();

    engine::Event<> OnMinigameEnd;

    static void Describe(auto& self, auto& fields)
    {
        fields("shortestPause", self.shortestPause);
        fields("longestPause", self.longestPause);
        fields("skipTimeScale", self.skipTimeScale);
        fields("startMinigameDelay", self.startMinigameDelay);
        fields("endMinigameDelay", self.endMinigameDelay);
        fields("endUIDelay", self.endUIDelay);
    }
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDestroy() override;

    /// Before the controller stages the launch.
    void StartGame(production::LaunchController& launch);
    void Skip();
    /// Still to appear.
    int CollectiblesLeft() const { return collectiblesToBeSpawned; }

private:
    engine::Routine LaunchRocket();
    engine::Routine SpawnLater();
    void Spawn();
    void HandleCollectibleExpired(bool completed);
    engine::Routine ShowNegativeFeedback();
    engine::Routine EndGame(bool skipped);
    void Speak(LaunchPhase phase, std::optional<bool> positive = {});
    void SetCanSkip(bool to);
    void SetTimeScale(float to);

    // Between two collectibles, beside the second that it always takes
    float shortestPause = 0.5f;
    float longestPause = 1.5f;
    float skipTimeScale = 10;
    float startMinigameDelay = 5;
    float endMinigameDelay = 4;
    float endUIDelay = 2;

    int collectiblesToBeSpawned = 0;
    bool ready = false;
    bool canSkip = true;
    engine::RoutineHandle spawning;
    engine::RoutineHandle ending;

    engine::Ref<production::LaunchController> launchController;
    engine::Ref<engine::Object> areas;
    std::size_t currentArea = 0;
    engine::Ref<MinigameCollectible> collectible;
    engine::Ref<MinigameCompanion> companion;
    engine::Ref<engine::ui::Rect> negativeFeedback;
    engine::Ref<engine::ui::Button> skipButton;
    engine::Ref<engine::ui::Text> skipText;
};

} // namespace ui
