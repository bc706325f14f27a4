#pragma once

#include "foundation/random/random_provider.h"
#include "foundation/spare/time_provider.h"

#include <deque>

// Chance and time as a test wants them.

struct TestRandomProvider final : foundation::IRandomProvider {
    float value = 0;
    /// What whole numbers are drawn, one after the other; then the lowest possible.
    std::deque<int> numbers;
    int draws = 0;

    float Value() override { return value; }
    int Range(int a, int) override
    {
        ++draws;
        if (numbers.empty()) {
            return a;
        }
        const int next = numbers.front();
        numbers.pop_front();
        return next;
    }
    float Range(float a, float b) override { return a + (b - a) * value; }
    glm::vec3 Range(const glm::vec3& a, const glm::vec3& b) override { return a + (b - a) * value; }
};

struct TestDateTimeProvider final : foundation::IDateTimeProvider {
    engine::DateTime now{2026, 4, 5, 6, 7, 8, engine::DateTimeKind::Utc};

    engine::DateTime UtcNow() const override { return now; }
    engine::DateTime Now() const override { return now; }
    engine::DateTime Today() const override { return now.Date(); }
};
