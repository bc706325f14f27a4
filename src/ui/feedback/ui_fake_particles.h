#pragma once

#include "economy/currency/wallet.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/ui/rect.h"
#include "ui/audio/sound_effects_manager.h"

#include <glm/vec2.hpp>

#include <optional>
#include <string>
#include <vector>

namespace ui {

/// What was earned flies to its counter as a swarm of small pictures. The counter counts up as they arrive.
class UIFakeParticles : public engine::ui::Part {
public:
    static constexpr int MaximumParticles = 80;
    /// For amounts that are too large to count.
    static constexpr int FixedAmount = 40;

    explicit UIFakeParticles(Sound arrival) : arrivalSound(arrival) {}

    engine::Event<> OnParticleReachedDestination;
    /// Those in the air are gone: nothing arrives any more.
    engine::Event<> OnParticleStop;

    /// Where they fly: a counter's icon, whose picture they take unless they are given another one.
    void SetDestination(engine::ui::Rect& to, std::string picture = {});

    /// From a place in the world, or from anywhere on the screen. Returns how many are on their way: each of
    /// them will arrive, unless all are stopped.
    int CreateAndPlay(int amount, const economy::SourcePosition& origin = {});
    void StopParticles();
    bool IsPlaying() const { return !flying.empty(); }

    void OnPresent() override;
    void OnDisable() override;
    void Draw(engine::ui::Painter& painter) const override;

private:
    struct Particle {
        glm::vec2 from;
        double start;
        float scale;
    };
    engine::Routine Fly();
    void Arrive();

    Sound arrivalSound;
    engine::Ref<engine::ui::Rect> destination;
    std::string ownPicture;
    std::string picture;
    glm::vec2 target{0};
    std::vector<Particle> flying;
    engine::RoutineHandle arriving;
    double lastArrival = -1;
    double lastSound = -1;
};

/// Lets icons fly from an element: give this place to whatever is earned there.
economy::SourcePosition PositionOf(const engine::ui::Rect& element);

} // namespace ui
