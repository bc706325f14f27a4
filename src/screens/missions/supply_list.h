#pragma once

#include "engine/ui/parts.h"
#include "screens/missions/supply_card.h"

namespace ui {

/// The side of the mission centre for what rockets bring home.
class SupplyList : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

    SupplyCard& Card(core::ArtifactResource resource) const;

private:
    void Refresh();

    engine::Ref<engine::Object> cards;
    engine::Ref<engine::Object> locked;
    engine::Ref<engine::Object> shadows;
};

} // namespace ui
