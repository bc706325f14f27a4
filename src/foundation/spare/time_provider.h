/*
 * Puts wall-clock dates and game time behind two interfaces, so that callers can be given another
 * clock. The final classes are the engine-backed versions, each with a shared instance.
 */
#pragma once

#include "engine/base/date_time.h"

namespace foundation {

class IDateTimeProvider {
public:
    virtual ~IDateTimeProvider() = default;
    virtual engine::DateTime UtcNow() const = 0;
    virtual engine::DateTime Now() const = 0;
    /// The local date at midnight.
    virtual engine::DateTime Today() const = 0;
};

class ITimeProvider {
public:
    virtual ~ITimeProvider() = default;
    virtual double Time() const = 0;
    virtual double DeltaTime() const = 0;
    virtual double TimeScale() const = 0;
    virtual void SetTimeScale(double scale) = 0;
};

// Both read the clock of the running world, so that simulated time reaches everybody.

class DateTimeProvider final : public IDateTimeProvider {
public:
    static DateTimeProvider& Instance();
    engine::DateTime UtcNow() const override;
    engine::DateTime Now() const override { return UtcNow().ToLocalTime(); }
    // Goes through Now, so the day changes at local midnight: at 23:30 UTC, two hours ahead, Now
    // is 01:30 and Today is already the next date.
    engine::DateTime Today() const override { return Now().Date(); }
};

class TimeProvider final : public ITimeProvider {
public:
    static TimeProvider& Instance();
    double Time() const override;
    double DeltaTime() const override;
    double TimeScale() const override;
    void SetTimeScale(double scale) override;
};

} // namespace foundation
