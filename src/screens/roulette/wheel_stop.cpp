#include "screens/roulette/wheel_stop.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ui {

namespace {

constexpr float Drag = 0.42f; // a second
constexpr float SoftestBrake = 24;
constexpr float HardestBrake = 64;
constexpr int Brakes = 160;

// A peg slows the wheel down within these degrees before it, and lets it go behind it.
constexpr float PegWidth = 6;
constexpr float LeastSpeedOverPeg = 34;
constexpr float PegForce =
    LeastSpeedOverPeg * LeastSpeedOverPeg / 2 / PegWidth * std::numbers::pi_v<float> / 2;

// Not so close to an edge that the player has to guess.
constexpr float EdgeShare = 0.12f;

struct Run {
    std::vector<float> turns;
    float speedOverLastPeg = 0;
};

Run Simulate(float from, float span, float brake, double step)
{
    constexpr int substeps = 2;
    constexpr float longestSeconds = 12;
    const float seconds = static_cast<float>(step) / substeps;
    Run run;
    run.turns.reserve(900);
    run.turns.push_back(from);
    float turn = from;
    float speed = WheelStop::FreeSpeed;
    float peg = std::floor(turn / span);
    for (int i = 1; static_cast<float>(i) * seconds < longestSeconds; ++i) {
        const float toPeg = std::remainder(turn, span); // below 0 before it
        const float hold = std::abs(toPeg) < PegWidth
                               ? PegForce * std::sin(std::numbers::pi_v<float> * toPeg / PegWidth)
                               : 0;
        const float friction = brake + Drag * std::abs(speed);
        // At rest, friction holds it wherever the peg doesn't push harder.
        const float before = speed;
        speed += hold * seconds;
        const float lost = friction * seconds;
        speed = std::abs(speed) <= lost ? 0 : speed - std::copysign(lost, speed);
        turn += speed * seconds;
        if (const float passed = std::floor(turn / span); passed != peg) {
            peg = passed;
            run.speedOverLastPeg = speed;
        }
        if (i % substeps == 0) {
            run.turns.push_back(turn);
        }
        if (speed == 0 && before == 0) {
            break;
        }
    }
    return run;
}

} // namespace

int SliceAt(float turn, int slices)
{
    const float share = -turn / 360 - std::floor(-turn / 360);
    return std::min(static_cast<int>(share * static_cast<float>(slices)), slices - 1);
}

// The draw is made already, so the brake is chosen to fit it: of those that end there the one that lets the
// wheel only just tip over its last peg.
WheelStop::WheelStop(float from, int slices, int target)
{
    const float span = 360 / static_cast<float>(slices);
    const float middle = -(static_cast<float>(target) + 0.5f) * span;
    Run best;
    Run nearest;
    float least = 360;
    for (int i = 0; i < Brakes; ++i) {
        const float brake = SoftestBrake + (HardestBrake - SoftestBrake) * static_cast<float>(i) / Brakes;
        Run run = Simulate(from, span, brake, Step);
        const float offMiddle = std::abs(std::remainder(run.turns.back() - middle, 360.0f));
        if (offMiddle < span * (0.5f - EdgeShare) &&
            (best.turns.empty() || run.speedOverLastPeg < best.speedOverLastPeg)) {
            best = std::move(run);
        } else if (offMiddle < least) {
            least = offMiddle;
            nearest = std::move(run);
        }
    }
    turns = std::move(best.turns);
    if (turns.empty()) {
        // Nothing ends there by itself: a little more or less of everything.
        turns = std::move(nearest.turns);
        const float way = turns.back() - from;
        const float missing = std::remainder(middle - turns.back(), 360.0f);
        for (float& turn : turns) {
            turn += (turn - from) / way * missing;
        }
    }
}

float WheelStop::At(double seconds) const
{
    const double step = std::max(0.0, seconds / Step);
    const auto index = static_cast<std::size_t>(step);
    if (index + 1 >= turns.size()) {
        return turns.back();
    }
    return std::lerp(turns[index], turns[index + 1], static_cast<float>(step - static_cast<double>(index)));
}

} // namespace ui
