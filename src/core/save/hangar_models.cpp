#include "core/save/hangar_models.h"

#include "engine/base/log.h"

namespace core {

void GameInfoModel::Mend()
{
    if (floors.size() > MaximumFloors) {
        engine::Log::Warning("[Save] {} has {} floors; those above the roof are dropped", hangarId.ToString(),
                             floors.size());
        floors.resize(MaximumFloors);
    }
    elevator->floorNumber = deliver->floorNumber = 0;
    for (int number = 0; number < static_cast<int>(floors.size()); ++number) {
        floors[number]->floorNumber = number;
    }
}

} // namespace core
