#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "economy/balance/balance_of.h"
#include "economy/game_fixture.h"
#include "production/mission/mission_end.h"

#include <doctest/doctest.h>

TEST_CASE_FIXTURE(GameFixture, "A rocket pays by what it took, compared with those of the newest place")
{
    const core::HangarId old = core::HangarId::FirstHangar;
    const core::HangarId before(3, 0);
    const core::HangarId newest(4, 0);
    sessionModel.availableHangars = {old, before, newest};
    sessionModel.totalRocketsLaunched = 80;
    const auto payOf = [](core::HangarId place, int missions) {
        const auto record = std::make_shared<core::GameInfoModel>();
        record->hangarId = place;
        core::GameInfo hangar(record);
        while (hangar.RealLevel() < missions) {
            hangar.LevelUp();
        }
        return production::LatestPay(hangar);
    };
    const auto hop = payOf(old, 8);
    CHECK(hop.launch == 0); // it brings the next place no nearer
    CHECK(hop.chest.empty());
    CHECK(hop.resourceAmount == 1);
    CHECK(hop.credits == 1);
    // The last ones of the place that he has just left were hard work, and so is everything in the newest.
    for (const auto& [place, missions] : {std::pair(before, 20), std::pair(newest, 1)}) {
        const auto whole = payOf(place, missions);
        CHECK(whole.launch > 0);
        CHECK_FALSE(whole.chest.empty());
        CHECK(whole.resourceAmount >= 10);
    }
}
