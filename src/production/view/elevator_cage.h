#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

namespace engine {
class ModelRenderer;
}

namespace production {

class ElevatorWorker;
class HangarScenery;

/// The cage around the elevator's worker, with the rope above it and as much cargo as he carries.
class ElevatorCage : public engine::Component {
public:
    explicit ElevatorCage(HangarScenery& around);

    void OnCreate() override;
    void OnPresent() override;

private:
    engine::Ref<HangarScenery> scenery;
    engine::Ref<ElevatorWorker> worker;
    engine::Ref<engine::ModelRenderer> cage;
    engine::Ref<engine::Object> rope;
    engine::Ref<engine::ui::Text> load;
    foundation::Number shown{-1};
};

} // namespace production
