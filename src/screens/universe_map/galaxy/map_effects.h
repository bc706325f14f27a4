#pragma once

#include "core/types/hangar_id.h"
#include "progression/map/places.h"
#include "screens/universe_map/galaxy/map_model.h"

namespace ui {

/// The stars that lead to a world from the one before, once it is the player's.
class StarPath final : public MapModel {
public:
    explicit StarPath(core::HangarId leadsTo) : MapModel("star_path"), hangar(leadsTo) {}

    const core::HangarId hangar;
    void ShowState(progression::HangarState state)
    {
        Show(state >= progression::HangarState::New ? "Unlocked" : "");
    }
};

/// The clouds in front of a world that nobody has seen yet.
class Nebula final : public MapModel {
public:
    Nebula(core::HangarId hides, const engine::Colour& itsColour)
        : MapModel("nebula"), hangar(hides), colour(itsColour)
    {
    }

    const core::HangarId hangar;
    void ShowState(progression::HangarState state)
    {
        Show(state == progression::HangarState::Hidden ? "Locked" : "");
    }
    /// Tears open, until nothing of it is left.
    engine::Routine Dissolve();

protected:
    void Dress() override;

private:
    engine::Colour colour;
};

} // namespace ui
