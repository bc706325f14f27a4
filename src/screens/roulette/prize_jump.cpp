/*
 * Animates a won prize in three stages: from its slice to the middle while it grows, a pause
 * there, and on to the chip while it shrinks, about 1.5 seconds in all. Fly is a routine for the
 * caller to await, and it puts the prize and the light away however it ends.
 */
#include "screens/roulette/prize_jump.h"

#include "engine/animation/easing.h"
#include "engine/base/calm.h"
#include "engine/ui/registry.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/feedback/feedback_manager.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <array>
#include <cmath>
#include <memory>
#include <utility>

namespace ui {

REGISTER_COMPONENT(PrizeJump);

namespace {

constexpr double JumpSeconds = 0.35;
constexpr double ShineSeconds = 0.75;
constexpr double FlightSeconds = 0.4;
constexpr float Large = 2.6f;
constexpr float SizeOfChip = 0.6f;

} // namespace

void PrizeJump::Bind(engine::ui::Parts& parts)
{
    parts.Bind("WonPrize", shown);
    parts.Bind("Shine", light);
}

engine::Routine PrizeJump::Fly(boosts::RoulettePrize prize, engine::Ref<engine::ui::Rect> slice,
                               engine::Ref<engine::ui::Rect> chip)
{
    // Also when the screen is left in the middle of it.
    const std::shared_ptr<void> landed(nullptr,
                                       [parts = std::array{engine::Ref(&shown->Owner()), light}](void*) {
                                           // A shared_ptr runs its deleter even for a null
                                           // pointer, so this happens when the routine's frame is
                                           // destroyed, finished or not. It holds references of
                                           // its own and tests them, as the objects may be gone by
                                           // then.
                                           for (const auto& part : parts) {
                                               if (part) {
                                                   part->SetActive(false);
                                               }
                                           }
                                       });
    shown->Owner().SetActive(true);
    light->SetActive(true);
    shown->Show(prize);
    engine::ui::Rect& thing = *shown->Owner().rect;
    const glm::vec2 from = slice->CanvasBounds().Centre();
    const glm::vec2 middle = light->rect->CanvasBounds().Centre();
    const glm::vec2 along = slice->ToCanvas().turn[0];
    // The slice's x axis as seen on the canvas gives its angle: an axis of (0, 1) makes 90
    // degrees, which the jump turns back to 0.
    const float tilt = glm::degrees(std::atan2(along.y, along.x));

    PlaySound(Sound::ConfettiFired);
    if (!engine::PrefersCalm()) {
        FeedbackManager::Current()->ShowConfetti();
    }
    co_await engine::During{JumpSeconds, [&](float share) {
                                thing.SetCanvasPosition(
                                    glm::mix(from, middle, engine::ease::OutCubic(share)));
                                thing.SetAngle(tilt * (1 - share));
                                // OutBack goes a little beyond 1 before it settles, so the prize
                                // is briefly larger than Large.
                                thing.SetScale(std::lerp(1.0f, Large, engine::ease::OutBack(share)));
                                light->rect->SetAlpha(share);
                            }};
    co_await engine::Seconds{ShineSeconds};
    PlaySound(Sound::Woosh);
    // Measured only now, as the chip may have moved or gone since the jump began. Without a chip
    // the prize shrinks where it is.
    const glm::vec2 to = chip ? chip->CanvasBounds().Centre() : middle;
    co_await engine::During{FlightSeconds, [&](float share) {
                                const float way = engine::ease::InOutSine(share);
                                thing.SetCanvasPosition(glm::mix(middle, to, way));
                                thing.SetScale(std::lerp(Large, SizeOfChip, way));
                                light->rect->SetAlpha(1 - share);
                            }};
}

} // namespace ui
