#include "production/hangar_context.h"

#include "production/areas/work_areas.h"

namespace production {

std::vector<BaseWorkArea*> HangarContext::WorkAreas() const
{
    std::vector<BaseWorkArea*> all{deliverer.Get(), elevator.Get()};
    for (const auto& area : engineers) {
        all.push_back(area.Get());
    }
    return all;
}

} // namespace production
