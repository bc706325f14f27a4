/*
 * Answers with the simulated calendar or with the system's clock shifted from 1970 to year 1, both
 * in 100 ns steps.
 */
#include "engine/app/clock.h"

#include <chrono>

namespace engine {

std::int64_t Clock::UtcTicks() const
{
    // Until Simulate sets a date, calendarTicks holds only the time that frames and skips have
    // added.
    if (simulated) {
        return calendarTicks;
    }
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
    constexpr std::int64_t unixEpoch = 621'355'968'000'000'000;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return unixEpoch + std::chrono::duration_cast<Ticks>(now).count();
}

} // namespace engine
