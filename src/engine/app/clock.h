#pragma once

#include <cstdint>

namespace engine {

/// The one source of every time: scaled game time, real time and the calendar. Constant within a frame.
class Clock {
public:
    double Time() const { return time; }
    double Delta() const { return delta; }
    double RealTime() const { return realTime; }
    double RealDelta() const { return realDelta; }
    std::uint64_t Frame() const { return frame; }

    double Scale() const { return scale; }
    void SetScale(double factor) { scale = factor; }

    void BeginFrame(double realSeconds)
    {
        realDelta = realSeconds;
        realTime += realSeconds;
        delta = realSeconds * scale;
        time += delta;
        ++frame;
        calendarTicks += static_cast<std::int64_t>(realSeconds * 1e7 + 0.5);
    }

    /// UTC in steps of 100 ns since the start of year 1. Follows the system's clock until it is set.
    std::int64_t UtcTicks() const;
    /// From now on the calendar moves only with the frames and with `Skip`.
    void Simulate(std::int64_t utcTicks)
    {
        simulated = true;
        calendarTicks = utcTicks;
    }
    /// Lets real time pass without a frame, as while the game is paused.
    void Skip(double realSeconds) { calendarTicks += static_cast<std::int64_t>(realSeconds * 1e7 + 0.5); }
    bool IsSimulated() const { return simulated; }

private:
    double time = 0;
    double delta = 0;
    double realTime = 0;
    double realDelta = 0;
    double scale = 1;
    std::uint64_t frame = 0;
    std::int64_t calendarTicks = 0;
    bool simulated = false;
};

} // namespace engine
