#include "core/types/hangar_id.h"

#include <doctest/doctest.h>

#include <stdexcept>

using core::HangarId;

TEST_CASE("a hangar's name can be written and read")
{
    CHECK(HangarId("P0H0") == HangarId::FirstHangar);
    CHECK(HangarId("P12H3") == HangarId(12, 3));
    CHECK(HangarId(1000, 2).ToString() == "P1000H2");
    CHECK(HangarId("P1000H2").IsSeasonal());
    for (const char* text : {"", "H1", "P1", "P1Hx", "H1P2", "P-1H0", "P1H2 ", "P99999999999H0"}) {
        CHECK_THROWS_AS(HangarId{text}, std::invalid_argument);
    }
}

TEST_CASE("hangars are ordered by planet, then by number")
{
    CHECK(HangarId(0, 5) < HangarId(1, 0));
    CHECK(HangarId(1, 0) < HangarId(1, 1));
    CHECK(HangarId(10, 0) > HangarId(9, 9));
}
