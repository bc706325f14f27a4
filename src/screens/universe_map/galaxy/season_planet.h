#pragma once

#include "screens/universe_map/galaxy/planet.h"

#include <string>

namespace ui {

/// The season's station on the map: dark until the player has launched enough rockets, asleep between
/// seasons.
class SeasonPlanet final : public BasePlanet {
public:
    engine::Event<bool> OnView; ///< it comes into view or leaves it

    void OnAttach() override;

protected:
    progression::HangarState Evaluate() const override;
    void Show(progression::HangarState state) override;
    void ShowInView(bool isInView) override;

private:
    engine::Ref<MapModel> station;
    std::string model;
};

} // namespace ui
