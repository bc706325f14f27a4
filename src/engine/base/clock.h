#pragma once

#include "engine/base/date_time.h"

#include <cstdint>

namespace engine {

/// The one source of every time: scaled game time, real time and the calendar. Constant within a frame.
class Clock {
public:
    Clock() { SetSystemTime(); }

    double Time() const { return time; }
    double Delta() const { return delta; }
    double RealTime() const { return realTime; }
    double RealDelta() const { return realDelta; }
    std::uint64_t Frame() const { return frame; }

    double Scale() const { return scale; }
    void SetScale(double factor) { scale = factor; }

    DateTime UtcNow() const { return utc; }
    DateTime LocalNow() const { return utc.ToLocalTime(); }

    void BeginFrame(double realSeconds)
    {
        Skip(realSeconds);
        realDelta = realSeconds;
        delta = realSeconds * scale;
        time += delta;
        ++frame;
    }
    /// Lets real time pass without a frame, as while the game is paused.
    void Skip(double realSeconds)
    {
        realTime += realSeconds;
        if (simulated) {
            utc = utc + TimeSpan::FromSeconds(realSeconds);
        } else {
            SetSystemTime();
        }
    }

    /// From now on the calendar moves only with the frames and with `Skip`.
    void Simulate(DateTime start)
    {
        simulated = true;
        utc = start;
    }

private:
    void SetSystemTime() { utc = DateTime(std::chrono::system_clock::now()); }

    double time = 0;
    double delta = 0;
    double realTime = 0;
    double realDelta = 0;
    double scale = 1;
    std::uint64_t frame = 0;
    DateTime utc;
    bool simulated = false;
};

} // namespace engine
