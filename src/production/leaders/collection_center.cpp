#include "production/leaders/collection_center.h"

#include "core/game_info.h"
#include "core/session.h"
#include "engine/base/log.h"

#include <algorithm>

namespace production {

CollectionCenter::CollectionCenter(const SuperWorkerManager& leaders)
{
    for (const economy::CatalogItem* item :
         economy::CatalogDatabase::Instance().ItemsOf(economy::ItemClass::SuperWorker)) {
        if (item->ItemId() != SuperWorker::DefaultId) {
            workers.emplace_back(leaders, item->ItemId());
        }
    }
    std::ranges::sort(workers, {}, &SuperWorkerView::Id);
}

void CollectionCenter::Open()
{
    if (const core::HangarSession* hangar = core::HangarSession::Current()) {
        ChangeSelectedHangar(hangar->Info().HangarId());
    }
    open = true;
    OnCollectionOpen();
}

void CollectionCenter::Close()
{
    open = false;
    OnCollectionClose();
}

void CollectionCenter::ChangeSelectedHangar(core::HangarId hangar)
{
    selected = hangar;
    OnHangarChanged(hangar);
}

const SuperWorkerView* CollectionCenter::GetSuperWorkerInfo(std::string_view id) const
{
    const auto found = std::ranges::find(workers, id, &SuperWorkerView::Id);
    if (found == workers.end()) {
        engine::Log::Warning("[Leaders] There is no leader {}", id);
        return nullptr;
    }
    return &*found;
}

} // namespace production
