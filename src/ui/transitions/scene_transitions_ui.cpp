#include "ui/transitions/scene_transitions_ui.h"

#include "engine/scene/object.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"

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
    co_await engine::ui::Fade(cover->rect, alpha, TransitionTime);
    cover->SetActive(alpha > 0);
}

} // namespace ui
