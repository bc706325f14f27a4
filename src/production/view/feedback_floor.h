#pragma once

#include "engine/scene/component.h"

namespace engine {
class ModelRenderer;
}

namespace production {

class BaseWorkArea;

// Shows what waits on a floor: crates or barrels, and a sign that tells full from empty.
class FeedbackFloor : public engine::Component {
public:
    void OnCreate() override;

private:
    void Refresh();

    engine::Ref<BaseWorkArea> area;
    engine::Ref<engine::ModelRenderer> goods;
};

} // namespace production
