#include "production/mission/hangar_modifiers_manager.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;

namespace {

struct Source : ModifierSource {
    void Set(float production, float price, float drops)
    {
        economy::HangarModifiers to;
        to.overallProduction = production;
        to.overallUpgradeCost = price;
        to.dropItemProbability = drops;
        Change(to);
    }
};

} // namespace

TEST_CASE("Bonuses of research and leader add up, discounts multiply, and old sources are let go")
{
    Source research;
    Source leader;
    Source successor;
    research.Set(1.1f, 0.9f, 0.1f);
    leader.Set(1.2f, 0.8f, 0.2f);
    HangarModifiersManager manager({&research, &leader});
    CHECK(manager.Modifiers().overallProduction == Approx(2.3));
    CHECK(manager.Modifiers().overallUpgradeCost == Approx(0.72));
    CHECK(manager.Modifiers().dropItemProbability == Approx(0.3));
    CHECK(manager.Modifiers().payloadCost == 1);

    int changes = 0;
    manager.OnChange.Always([&] { ++changes; });
    manager.Update({&research, &successor});
    CHECK(manager.Modifiers().overallProduction == Approx(1.1));
    research.Set(1.5f, 1, 0);
    leader.Set(9, 9, 9);
    CHECK(changes == 2);
    CHECK(manager.Modifiers().overallProduction == Approx(1.5));
}
