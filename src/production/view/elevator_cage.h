#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

namespace engine {
class ModelRenderer;
namespace ui {
class Bar;
}
} // namespace engine

namespace production {

class ElevatorWorker;
class HangarScenery;

/// The cage around the elevator's worker, with the rope above it and as much cargo as he carries. A bar tells
/// how long he still loads or unloads.
class ElevatorCage : public engine::Component {
public:
    explicit ElevatorCage(HangarScenery& around);

    void OnCreate() override;
    void OnPresent() override;

private:
    void ShowProgress() const;

    engine::Ref<HangarScenery> scenery;
    engine::Ref<ElevatorWorker> worker;
    engine::Ref<engine::ModelRenderer> cage;
    engine::Ref<engine::Object> rope;
    engine::Ref<engine::ui::Text> load;
    engine::Ref<engine::ui::Bar> progress;
    foundation::Number shown{-1};
};

} // namespace production
