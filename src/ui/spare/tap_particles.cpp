#include "ui/spare/tap_particles.h"

#include "engine/animation/easing.h"
#include "engine/ui/registry.h"
#include "foundation/random/random_provider.h"

#include <cmath>

namespace ui {

REGISTER_COMPONENT(TapParticles);

void TapParticles::OnEnable()
{
    idle.clear();
    for (engine::ui::Text* text : Owner().FindAll<engine::ui::Text>()) {
        text->Owner().SetActive(false);
        idle.emplace_back(&text->Area());
    }
    Start(Spawn());
}

engine::Routine TapParticles::Spawn()
{
    for (;;) {
        if (!idle.empty()) {
            const engine::Ref<engine::ui::Rect> text = idle.back();
            idle.pop_back();
            Start(Show(text));
        }
        co_await engine::Seconds{interval};
    }
}

engine::Routine TapParticles::Show(engine::Ref<engine::ui::Rect> text)
{
    foundation::IRandomProvider& random = foundation::RandomProvider::Instance();
    text->SetAnchor({random.Value(), random.Value()});
    text->Owner().SetActive(true);
    co_await engine::During{lifeTime, [&](float share) {
                                text->SetScale(
                                    std::lerp(initialScale, targetScale, engine::ease::OutBack(share)));
                                text->SetAlpha(std::min(1.0f, 2 * (1 - share)));
                            }};
    text->Owner().SetActive(false);
    idle.push_back(text);
}

} // namespace ui
