#include "production/research/research_table.h"

#include "economy/tables/database_assets.h"

#include <algorithm>

namespace production {

const ResearchTable& ResearchTable::Instance()
{
    return economy::JsonDatabase<ResearchTable>();
}

const ResearchRow* ResearchTable::Find(core::ResearchId id) const
{
    const auto found = std::ranges::find(researches, id, &ResearchRow::id);
    return found == researches.end() ? nullptr : &*found;
}

bool ResearchTable::IsOpenedBy(core::HangarId hangar) const
{
    return std::ranges::find(researches, hangar, &ResearchRow::unlockAt) != researches.end();
}

} // namespace production
