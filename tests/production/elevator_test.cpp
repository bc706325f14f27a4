#include "production/crews/elevator_worker.h"
#include "production/hangar_stage.h"

#include <doctest/doctest.h>

using namespace production;
using foundation::Number;

TEST_CASE("The elevator shares its load out from the lowest floor up")
{
    const auto share = [](double load) {
        const std::vector needs{Number(30.0), Number(50.0), Number(40.0)};
        std::vector<double> shares;
        for (const Number& part : CalculateFloorsCapacities(Number(load), needs)) {
            shares.push_back(std::round(part.ToDouble() * 1000) / 1000);
        }
        return shares;
    };
    CHECK(share(100) == std::vector<double>{30, 50, 20});
    CHECK(share(20) == std::vector<double>{20, 0, 0});
    CHECK(share(200) == std::vector<double>{30, 50, 40});
    CHECK(share(30.4) == std::vector<double>{30, 0, 0}); // less than one isn't worth a stop
}

TEST_CASE("The elevator passes by a floor that isn't open yet")
{
    HangarStage stage(3);
    stage.Open(2, 20);
    stage.Begin();
    stage.Run(120);
    CHECK(stage.info.Floors()[2]->sourceWorkBenchLoad == Number::Zero);
    CHECK(stage.earned > Number::Zero);
}

TEST_CASE("The elevator brings next to nothing to a floor where an incident keeps people from working")
{
    HangarStage stage(2);
    stage.Open(2, 20);
    stage.info.Floors()[0]->incidents = 1;
    stage.Begin();
    stage.mission.engineers[0]->autoWork = false;
    stage.Run(120);
    CHECK(stage.info.Floors()[0]->sourceWorkBenchLoad < stage.mission.engineers[0]->Balance().loadCapacity);
}
