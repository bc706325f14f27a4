/*
 * Adds a research with amount 0 for each row that the highest hangar has reached, unless its id is
 * listed already, so calling again changes nothing.
 */
#include "core/save/research_models.h"

#include <algorithm>

namespace core {

void ResearchListModel::LoadResearches(std::span<const ResearchUnlock> rows, HangarId highestHangar)
{
    for (const ResearchUnlock& row : rows) {
        const auto isRow = [&row](const auto& research) { return research->researchId == row.id; };
        if (highestHangar >= row.unlockAt && std::ranges::none_of(researches, isRow)) {
            researches.push_back(std::make_shared<ActiveResearchModel>(ActiveResearchModel{row.id, 0}));
        }
    }
}

} // namespace core
