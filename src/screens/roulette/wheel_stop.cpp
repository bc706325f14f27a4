#include "screens/roulette/wheel_stop.h"

#include <algorithm>
#include <cmath>

namespace ui {

namespace {

constexpr float FullTurns = 3;
constexpr float Brake = 0.5f;  // of what is left, a second
constexpr float Crawl = 0.03f; // the share that is left when it stops losing speed that way

// Until only the crawl is left
const float BrakeSeconds = -std::log(Crawl) / Brake;
constexpr float CrawlSeconds = 1 / Brake;

} // namespace

int SliceAt(float turn, int slices)
{
    const float share = -turn / 360 - std::floor(-turn / 360);
    return std::min(static_cast<int>(share * static_cast<float>(slices)), slices - 1);
}

WheelStop::WheelStop(float from, int slices, int target, float within) : start(from)
{
    const float turned = (static_cast<float>(target) + within) / static_cast<float>(slices);
    way = 360 * (std::ceil(from / 360) + FullTurns + 1 - turned) - from;
}

double WheelStop::Seconds()
{
    return BrakeSeconds + CrawlSeconds;
}

float WheelStop::At(double seconds) const
{
    const auto time = static_cast<float>(std::clamp(seconds, 0.0, Seconds()));
    const float left =
        time < BrakeSeconds ? std::exp(-Brake * time) : Crawl * (1 - (time - BrakeSeconds) / CrawlSeconds);
    // At the very end it rolls out.
    const float toRoll = (left > Crawl ? left - Crawl / 2 : left * left / Crawl / 2) / (1 - Crawl / 2);
    // Whether the way is short or long, it begins at the speed that the wheel has.
    const float faster = FreeSpeed / Brake / way - 1 / (1 - Crawl / 2);
    return start + way * (1 - toRoll + faster * (1 - left) * left * left);
}

} // namespace ui
