#include "ui/feedback/confetti.h"

#include "engine/base/share.h"
#include "engine/routine/routine.h"
#include "engine/ui/painter.h"
#include "engine/ui/registry.h"

#include <glm/common.hpp>

#include <array>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(Confetti);

namespace {

constexpr int Pieces = 90;
constexpr float Duration = 3;
constexpr float Gravity = 1500;
constexpr float Drag = 1.4f;
constexpr std::array<std::uint32_t, 6> Colours{0xFF8A3D, 0xFFC93C, 0xFF4D5E, 0x4CD787, 0x4DB6FF, 0xB06CFF};

} // namespace

void Confetti::OnEnable()
{
    Part::OnEnable();
    if (playsAtOnce) {
        Play();
    }
}

void Confetti::Play()
{
    start = engine::Now();
}

void Confetti::OnPresent()
{
    if (start >= 0) {
        MarkChanged();
        if (engine::Now() > start + Duration) {
            start = -1;
        }
    }
}

void Confetti::Draw(engine::ui::Painter& painter) const
{
    if (start < 0) {
        return;
    }
    const auto age = static_cast<float>(engine::Now() - start);
    const auto& picture = painter.FindPicture("particles/confetti");
    const glm::vec2 area = Area().SettledSize();
    const engine::ui::Affine toCanvas = painter.brush.toCanvas;
    // Every piece's whole way follows from its number, so that nothing has to be kept between two pictures.
    std::minstd_rand random{7};
    const auto between = [&](float low, float high) { return glm::mix(low, high, engine::Share(random)); };
    for (int i = 0; i < Pieces; ++i) {
        const float side = i % 2 == 0 ? -1.0f : 1.0f;
        const glm::vec2 speed{-side * between(100, 1500), between(1400, 3600)};
        const float turn = between(0, 6.28f) + age * between(-7, 7);
        const float flutter = std::cos(between(0, 6.28f) + age * between(4, 12));
        const float size = between(22, 40);
        const float braked = (1 - std::exp(-Drag * age)) / Drag;
        const glm::vec2 at = glm::vec2(area.x * (0.5f + 0.5f * side), area.y * 0.25f) + speed * braked -
                             glm::vec2(0, Gravity * (age - braked) / Drag);
        painter.brush.toCanvas = {
            toCanvas.turn * glm::mat2(std::cos(turn), std::sin(turn), -std::sin(turn), std::cos(turn)),
            toCanvas * at};
        engine::Colour colour = engine::Colour::Hex(Colours[static_cast<std::size_t>(i) % Colours.size()]);
        colour.a = std::clamp((Duration - age) * 2, 0.0f, 1.0f);
        const glm::vec2 shown{size, size * 0.7f * std::max(std::abs(flutter), 0.15f)};
        painter.Picture(picture, -shown / 2.0f, shown, colour);
    }
    painter.brush.toCanvas = toCanvas;
}

} // namespace ui
