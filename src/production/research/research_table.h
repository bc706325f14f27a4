#pragma once

#include "core/save/research_models.h"
#include "core/types/currency_type.h"

#include <string>
#include <string_view>
#include <vector>

namespace production {

/// What there is to find out, and what it costs.
struct ResearchRow {
    core::ResearchId id = core::ResearchId::Teamwork;
    std::string title; // terms
    std::string effectDescription;
    core::CurrencyType currencyType = core::CurrencyType::Soft;
    int maximumResearchAmount = 0; // levels
    float bonusIncreasePerLevel = 0;
    double baseCost = 0;
    double costIncreasePerLevel = 0; // a factor for coins, an amount for all else
    core::ResearchType researchType = core::ResearchType::Local;
    core::HangarId unlockAt; // the farthest hangar must be at least that one

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("title", self.title);
        fields("effectDescription", self.effectDescription);
        fields("currencyType", self.currencyType);
        fields("maximumResearchAmount", self.maximumResearchAmount);
        fields("bonusIncreasePerLevel", self.bonusIncreasePerLevel);
        fields("baseCost", self.baseCost);
        fields("costIncreasePerLevel", self.costIncreasePerLevel);
        fields("researchType", self.researchType);
        fields("unlockAt", self.unlockAtText);
    }
    void AfterRead() { unlockAt = core::HangarId(unlockAtText); }

    std::string unlockAtText = "P0H0"; // as it stands in the file
};

struct ResearchTable {
    static constexpr std::string_view Path = "HangarResearches";

    std::vector<ResearchRow> researches;

    static const ResearchTable& Instance();
    /// None for a research that the game no longer has.
    const ResearchRow* Find(core::ResearchId id) const;
    /// Whether that hangar makes some of it available.
    bool IsOpenedBy(core::HangarId hangar) const;

    static void Describe(auto& self, auto& fields) { fields("researches", self.researches); }
};

} // namespace production
