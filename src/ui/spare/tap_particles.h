#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/text.h"

#include <vector>

namespace ui {

/// Lets the texts below it pop up anywhere inside its element and fade away, again and again.
class TapParticles : public engine::Component {
public:
    float interval = 0.3f;
    float lifeTime = 0.8f;
    float initialScale = 0.6f;
    float targetScale = 1.2f;

    static void Describe(auto& self, auto& fields)
    {
        fields("interval", self.interval);
        fields("lifeTime", self.lifeTime);
        fields("initialScale", self.initialScale);
        fields("targetScale", self.targetScale);
    }

    void OnEnable() override;

private:
    engine::Routine Spawn();
    engine::Routine Show(engine::Ref<engine::ui::Rect> text);

    std::vector<engine::Ref<engine::ui::Rect>> idle;
};

} // namespace ui
