/*
 * Moves elements by setting the scale, alpha, lift and angle of their Rect. A Motion runs
 * endlessly and works out its state from the clock at each presented frame, so it stores no
 * progress; the routines run once for a fixed time, mostly through Move. Movements that write the
 * same property of one element override each other.
 */
#include "engine/ui/motion.h"

#include "engine/animation/easing.h"
#include "engine/scene/now.h"

#include <glm/trigonometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <memory>

namespace engine::ui {

bool ParseText(std::string_view text, Motion::Kind& value)
{
    constexpr std::array<std::string_view, 5> names{"turn", "breathe", "hop", "blink", "spin"};
    const auto found = std::ranges::find(names, text);
    value = static_cast<Motion::Kind>(found - names.begin());
    return found != names.end();
}

// Writes only the property that belongs to the kind; the angle of Turn and Spin is set in
// OnPresent.
void Motion::Show(float scale, float alpha, float hop)
{
    Rect& rect = Area();
    switch (kind) {
    case Kind::Turn:
    case Kind::Spin:
        break;
    case Kind::Breathe:
        rect.SetScale(scale);
        break;
    case Kind::Hop:
        rect.SetLift(hop);
        break;
    case Kind::Blink:
        rect.SetAlpha(alpha);
        break;
    }
}

void Motion::OnPresent()
{
    const double time = RealNow();
    const auto swing = [time](double length) {
        const auto share = static_cast<float>(std::fmod(time, 2 * length) / length);
        return ease::InOutSine(share);
    };
    switch (kind) {
    case Kind::Turn:
        // 12 degrees a second, so a turn takes 30 seconds. The remainder is taken as a double,
        // before float would lose precision.
        Area().SetAngle(-static_cast<float>(std::fmod(time * 12, 360)));
        break;
    case Kind::Spin:
        Area().SetAngle(-static_cast<float>(std::fmod(time, 1) * 360));
        break;
    case Kind::Breathe:
        Show(1 + 0.04f * swing(0.9), 1, 0);
        break;
    case Kind::Blink:
        Show(1, 0.5f + 0.5f * swing(1.2), 0);
        break;
    case Kind::Hop: {
        // Counts half seconds of a 2 second cycle: the lift drops from 12 to 0 in the first and
        // rests during the other three.
        const auto share = static_cast<float>(std::fmod(time, 2) / 0.5);
        Show(1, 1, share < 1 ? 12 * (1 - ease::OutBounce(share)) : 0);
        break;
    }
    }
}

void Motion::OnDisable()
{
    Part::OnDisable();
    Show(1, 1, 0);
}

namespace {

// The Ref is tested at each step, since the element may be gone before the time is over.
Routine Move(Ref<Rect> element, double seconds, std::function<void(Rect&, float)> show)
{
    co_await During{seconds, [&](float share) {
                        if (element) {
                            show(*element, share);
                        }
                    }};
}

} // namespace

Routine OpenPopup(Ref<Rect> popup)
{
    return Move(popup, 0.22, [](Rect& rect, float share) {
        rect.SetScale(0.8f + 0.2f * ease::OutBack(share));
        // Fully opaque at a share of 12 / 22, which is after 0.12 of the 0.22 seconds.
        rect.SetAlpha(std::min(share * 22 / 12, 1.0f));
    });
}

Routine ClosePopup(Ref<Rect> popup)
{
    return Move(popup, 0.12, [](Rect& rect, float share) {
        rect.SetScale(1 - 0.1f * ease::InQuad(share));
        rect.SetAlpha(1 - ease::InQuad(share));
    });
}

static Routine Grow(Ref<Rect> element, double seconds, std::function<float(float)> size)
{
    // The deleter of a shared_ptr runs even for a null pointer, so the scale returns to 1 when the
    // routine ends or is destroyed midway.
    const std::shared_ptr<void> grown(nullptr, [element](void*) {
        if (element) {
            element->SetScale(1);
        }
    });
    co_await Move(element, seconds, [&](Rect& rect, float share) { rect.SetScale(size(share)); });
}

Routine Appear(Ref<Rect> element)
{
    return Grow(element, 0.24, ease::OutBack);
}

Routine Pop(Ref<Rect> icon, float size)
{
    return Grow(icon, 0.16, [=](float share) { return std::lerp(size, 1.0f, ease::OutQuad(share)); });
}

Routine SlideIn(Ref<Rect> panel)
{
    return Move(panel, 0.24,
                [](Rect& rect, float share) { rect.SetLift((ease::OutCubic(share) - 1) * rect.Size().y); });
}

Routine SlideOut(Ref<Rect> panel)
{
    return Move(panel, 0.16,
                [](Rect& rect, float share) { rect.SetLift(-ease::InCubic(share) * rect.Size().y); });
}

Routine Fade(Ref<Rect> element, float to, double seconds)
{
    const float from = element ? element->Alpha() : 0;
    return Move(element, seconds,
                [=](Rect& rect, float share) { rect.SetAlpha(from + (to - from) * share); });
}

Routine Follow(Ref<Rect> content)
{
    struct Place {
        Ref<Rect> rect;
        void Show(float share) const
        {
            if (rect) {
                rect->SetLift(24 * (share - 1));
                rect->SetAlpha(share);
            }
        }
        // Runs also when the routine is destroyed early, and leaves the content in place and
        // opaque.
        ~Place() { Show(1); }
    };
    const Place place{content};
    co_await During{0.16, [&](float share) { place.Show(ease::OutCubic(share)); }};
}

Routine Refuse(Ref<Rect> element)
{
    struct Place {
        Ref<Rect> rect;
        float angle;
        void Turn(float by) const
        {
            if (rect) {
                rect->SetAngle(angle + by);
            }
        }
        ~Place() { Turn(0); }
    };
    // Its ends move equally far, however wide it is.
    constexpr float way = 10;
    // An end moves by half the width times the angle in radians: at a width of 400, 20 / 400 =
    // 0.05 radians, about 2.9 degrees. Below a width of about 286 the limit of 4 degrees applies.
    const float degrees = std::min(glm::degrees(2 * way / std::max(element->Size().x, 1.0f)), 4.0f);
    const Place place{element, element->Angle()};
    co_await During{0.3, [&](float share) { place.Turn(degrees * (1 - share) * std::sin(share * 19)); }};
}

} // namespace engine::ui
