#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

namespace engine {
class ModelRenderer;
}

namespace production {

class BaseWorkArea;

/// An amount of waiting goods, as all counters of the hangar write it.
void ShowLoad(engine::ui::Text& text, const foundation::Number& load);

/// Shows a floor's number and what waits there: crates or barrels, how much, and a sign that tells full from
/// empty.
class FeedbackFloor : public engine::Component {
public:
    void OnCreate() override;
    void OnPresent() override;

private:
    engine::Ref<BaseWorkArea> area;
    engine::Ref<engine::ModelRenderer> goods;
    engine::Ref<engine::Object> sign;
    engine::Ref<engine::ui::Text> load;
    bool stale = true;
};

} // namespace production
