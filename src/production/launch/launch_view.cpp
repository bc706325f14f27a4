#include "production/launch/launch_view.h"

#include "engine/base/calm.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <initializer_list>

namespace production {

namespace {

constexpr float SmallRocket = 32;   // six storeys
constexpr float TallRocket = 43;    // nine
constexpr float TallestRocket = 64; // fourteen

constexpr float RocketShare = 0.713f; // of the picture, from foot to nose
constexpr float FieldOfSmall = 60;
constexpr float FieldOfTall = 95;

// How many degrees the camera looks up at a tall rocket: over the heads of the crowd, then from right beneath
// it, and in the end down from its nose.
constexpr float PitchAtPad = 24;
struct Swing {
    float start; // seconds after lift-off
    float end;
    float pitch;
};
constexpr Swing ToFoot{1, 5, 33};
constexpr Swing ToNose{11.5f, 16.5f, -30};

} // namespace

LaunchView::LaunchView(float rocketHeight) : height(rocketHeight) {}

bool LaunchView::Towers() const
{
    return height > TallRocket;
}

float LaunchView::FieldOfView() const
{
    return Towers() ? FieldOfTall : FieldOfSmall;
}

float LaunchView::Pitch(float flying) const
{
    if (!Towers()) {
        return 0;
    }
    float pitch = PitchAtPad;
    if (!engine::PrefersCalm()) {
        for (const Swing& swing : {ToFoot, ToNose}) {
            pitch = glm::mix(pitch, swing.pitch, glm::smoothstep(swing.start, swing.end, flying));
        }
    }
    return pitch;
}

glm::vec3 LaunchView::Eye(float flying, float share) const
{
    const float half = glm::atan(RocketShare * share * glm::tan(glm::radians(FieldOfView() / 2)));
    const float pitch = glm::radians(Pitch(flying));
    const float foot = glm::tan(pitch - half);
    const float nose = glm::tan(pitch + half);
    const float away = height / (nose - foot);
    return {0, -away * foot, -away};
}

bool LaunchView::LeavesFoot(float flying) const
{
    return Towers() && !engine::PrefersCalm() && flying > ToNose.start;
}

float LaunchView::Distance() const
{
    return height / (2 * RocketShare * glm::tan(glm::radians(FieldOfView() / 2)));
}

float LaunchView::Grown(float by) const
{
    return 1 + by * glm::clamp((height - SmallRocket) / (TallestRocket - SmallRocket), 0.0f, 1.0f);
}

} // namespace production
