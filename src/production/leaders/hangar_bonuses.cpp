#include "production/leaders/hangar_bonuses.h"

#include "production/leaders/leader.h"

namespace production {

void ConnectBonuses(Hangar& hangar, const std::shared_ptr<ModifierSource>& research)
{
    if (!hangar.HasSuperWorker()) {
        hangar.SetSuperWorker(SuperWorker::DefaultWorker(), SuperWorker::DefaultId);
    }
    const auto sources = [&hangar, research] {
        HangarModifiersManager::Sources all{&hangar.SuperWorker().PassiveBoostManager()};
        if (research) {
            all.insert(all.begin(), research.get());
        }
        return all;
    };
    hangar.modifiersManager = std::make_shared<HangarModifiersManager>(sources());
    hangar.OnSuperWorkerChange.Always([&hangar, sources] { hangar.modifiersManager->Update(sources()); });
}

} // namespace production
