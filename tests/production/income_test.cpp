#include "production/hangar_stage.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;

TEST_CASE("An hour of work earns what the balance predicts")
{
    for (const int floors : {1, 14}) {
        CAPTURE(floors);
        HangarStage stage(floors);
        stage.Open(floors, 30);
        stage.Begin();
        const double predicted = PredictIncome(stage.mission).ToDouble() * 3600;
        stage.Run(3600);
        CHECK(stage.earned.ToDouble() == Approx(predicted).epsilon(0.05));
    }
}

TEST_CASE("Income doesn't depend on the frame rate, nor on whether anybody looks")
{
    const auto earn = [](double framesPerSecond, bool seen) {
        HangarStage stage(3);
        stage.Open(3, 60);
        stage.Begin();
        stage.Run(1200, framesPerSecond, seen);
        return stage.earned.ToDouble();
    };
    const double usual = earn(60, false);
    CHECK(usual > 0);
    CHECK(earn(20, false) == Approx(usual).epsilon(0.01));
    CHECK(earn(144, false) == Approx(usual).epsilon(0.01));
    CHECK(earn(60, true) == usual);
}
