#include "production/hangar_stage.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;
using foundation::Number;

namespace {

struct Bonuses : ModifierSource {
    explicit Bonuses(const economy::HangarModifiers& given) { Change(given); }
};

} // namespace

TEST_CASE("An hour of work earns what the balance predicts")
{
    for (const int floors : {1, 14}) {
        CAPTURE(floors);
        HangarStage stage(floors);
        stage.Open(floors, 30);
        stage.Begin();
        const double predicted = stage.Income() * 3600;
        stage.Run(3600);
        CHECK(stage.earned.ToDouble() == Approx(predicted).epsilon(0.05));
    }
}

TEST_CASE("A hangar earns what is said of it, whoever holds the others back and whatever helps them")
{
    constexpr double plenty = 2.5;
    constexpr economy::HangarModifiers research{.platformProduction = 1.5f,
                                                .delivererProduction = 1.7f,
                                                .elevatorProduction = 2,
                                                .overallProduction = 1.4f,
                                                .overallWorkSpeed = 0.9f,
                                                .overallMoveSpeed = 0.8f};
    Bonuses none{{}};
    Bonuses all{research};
    const auto check = [](Bonuses& bonuses, int floors, double delivered, double lifted) {
        CAPTURE(bonuses.Modifiers().overallProduction);
        CAPTURE(floors);
        CAPTURE(delivered);
        CAPTURE(lifted);
        HangarStage stage(floors);
        stage.info.modifiersManager->Update({&bonuses});
        stage.Open(floors, 30, delivered, lifted);
        stage.Begin();
        stage.Run(300);
        stage.earned = Number::Zero;
        stage.Run(1200);
        CHECK(stage.earned.ToDouble() == Approx(stage.Income() * 1200).epsilon(0.01));
    };
    for (const int floors : {1, 2, 14}) {
        for (Bonuses* bonuses : {&none, &all}) {
            check(*bonuses, floors, plenty, plenty);
            for (const double strength : {0.15, 0.5, 0.9, 1.1}) {
                check(*bonuses, floors, strength, plenty);
                check(*bonuses, floors, plenty, strength);
            }
        }
    }
}

TEST_CASE("A boost of 25 brings 25 times as much, also beside research")
{
    const auto earn = [](float boosts) {
        economy::Context().incomeMultiplier = [boosts] { return boosts; };
        Bonuses research{{.overallProduction = 3}};
        HangarStage stage(2);
        stage.info.modifiersManager->Update({&research});
        stage.Open(2, 30);
        stage.Begin();
        stage.Run(600);
        economy::Context() = economy::GameContext();
        return stage.earned.ToDouble();
    };
    CHECK(earn(25) == Approx(25 * earn(1)));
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
