#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/event.h"
#include "production/leaders/leader_view.h"

#include <string_view>
#include <vector>

namespace production {

/// Opens the leaders' screen, and knows which hangar it is looking at.
class CollectionCenter {
public:
    explicit CollectionCenter(const SuperWorkerManager& leaders);

    engine::Event<> OnCollectionOpen;
    engine::Event<> OnCollectionClose;
    engine::Event<core::HangarId> OnHangarChanged;

    void Open();
    void Close();
    bool IsOpen() const { return open; }
    void ChangeSelectedHangar(core::HangarId hangar);
    core::HangarId SelectedHangar() const { return selected; }

    /// Everybody who can be collected, by id, whether the player has met him or not.
    const std::vector<SuperWorkerView>& AllWorkers() const { return workers; }
    /// None for somebody who isn't among them; ids also come from offers that know more than this version.
    const SuperWorkerView* GetSuperWorkerInfo(std::string_view id) const;

private:
    std::vector<SuperWorkerView> workers;
    core::HangarId selected = core::HangarId::Invalid;
    bool open = false;
};

} // namespace production
