#pragma once

namespace economy {

/// The permanent bonuses of research and leaders, as factors: 1 changes nothing. Probabilities are added: 0
/// changes nothing.
struct HangarModifiers {
    float platformUpgradeCost = 1;
    float delivererUpgradeCost = 1;
    float elevatorUpgradeCost = 1;
    float overallUpgradeCost = 1;
    float platformProduction = 1;
    float delivererProduction = 1;
    float elevatorProduction = 1;
    float overallProduction = 1;
    float buildGoal = 1;
    float fuelGoal = 1;
    float payloadCost = 1;
    float dropItemProbability = 0;
    float dropItemFuelProbability = 0;
    float dropItemValue = 1;
    float dropItemFuelValue = 1;
    float overallWorkSpeed = 1;
    float overallMoveSpeed = 1;

    static void Describe(auto& self, auto& fields)
    {
        fields("platformUpgradeCost", self.platformUpgradeCost);
        fields("delivererUpgradeCost", self.delivererUpgradeCost);
        fields("elevatorUpgradeCost", self.elevatorUpgradeCost);
        fields("overallUpgradeCost", self.overallUpgradeCost);
        fields("platformProduction", self.platformProduction);
        fields("delivererProduction", self.delivererProduction);
        fields("elevatorProduction", self.elevatorProduction);
        fields("overallProduction", self.overallProduction);
        fields("buildGoal", self.buildGoal);
        fields("fuelGoal", self.fuelGoal);
        fields("payloadCost", self.payloadCost);
        fields("dropItemProbability", self.dropItemProbability);
        fields("dropItemFuelProbability", self.dropItemFuelProbability);
        fields("dropItemValue", self.dropItemValue);
        fields("dropItemFuelValue", self.dropItemFuelValue);
        fields("overallWorkSpeed", self.overallWorkSpeed);
        fields("overallMoveSpeed", self.overallMoveSpeed);
    }
};

/// What a leader's running skills do to one work area. The speeds are factors on durations.
struct WorkAreaBoostFactors {
    float tripTime = 1;
    float upgradeCost = 1;
    float loadSpeed = 1;
    float unloadSpeed = 1;
    float production = 1;
    float coinShower = 0; // how many seconds' production each shower brings
};

} // namespace economy
