#include "production/hangar_stage.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;
using foundation::Number;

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

TEST_CASE("A hangar earns what its header shows, also where one link is too weak for the others")
{
    constexpr double plenty = 2.5;
    const auto check = [](int floors, double delivered, double lifted) {
        CAPTURE(floors);
        CAPTURE(delivered);
        CAPTURE(lifted);
        HangarStage stage(floors);
        stage.Open(floors, 30, delivered, lifted);
        stage.Begin();
        stage.Run(300);
        stage.earned = Number::Zero;
        stage.Run(1200);
        // What a weak deliverer brings stays on the lower floors for a while.
        const double share = stage.earned.ToDouble() / (PredictIncome(stage.mission).ToDouble() * 1200);
        CHECK(share > (delivered < 1 ? 0.88 : 0.985));
    };
    for (const int floors : {2, 14}) {
        for (const double strength : {0.5, 0.9, 1.1}) {
            check(floors, strength, plenty);
            check(floors, plenty, strength);
        }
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
