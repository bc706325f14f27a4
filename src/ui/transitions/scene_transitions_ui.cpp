#include "ui/transitions/scene_transitions_ui.h"

#include "engine/animation/easing.h"
#include "engine/scene/object.h"
#include "engine/ui/rect.h"
#include "engine/ui/registry.h"

#include <cmath>

namespace ui {

REGISTER_COMPONENT(SceneTransitionsUI);

namespace {
SceneTransitionsUI* current = nullptr;
}

SceneTransitionsUI* SceneTransitionsUI::Current()
{
    return current;
}

void SceneTransitionsUI::Reveal()
{
    if (current) {
        current->FadeOut();
    }
}

void SceneTransitionsUI::OnCreate()
{
    current = this;
    cover->rect->SetAlpha(0);
}

void SceneTransitionsUI::OnDestroy()
{
    current = nullptr;
}

void SceneTransitionsUI::FadeOut()
{
    cover->rect->SetAlpha(1);
    TransitionTo(0);
}

void SceneTransitionsUI::TransitionTo(float alpha)
{
    fading.Stop();
    cover->SetActive(true);
    fading = Start(Fade(alpha));
}

engine::Routine SceneTransitionsUI::Fade(float alpha)
{
    const float from = cover->rect->Alpha();
    co_await engine::During{TransitionTime, [&](float share) {
                                cover->rect->SetAlpha(std::lerp(from, alpha, engine::ease::OutCubic(share)));
                            }};
    cover->SetActive(alpha > 0);
}

} // namespace ui
