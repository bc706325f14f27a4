#include "ui/transitions/scene_transitions_ui.h"

#include "engine/animation/easing.h"
#include "engine/scene/object.h"
#include "engine/ui/rect.h"
#include "engine/ui/registry.h"

namespace ui {

REGISTER_COMPONENT(SceneTransitionsUI);

namespace {
engine::Ref<SceneTransitionsUI> overall;
engine::Ref<SceneTransitionsUI> beneath;
} // namespace

void SceneTransitionsUI::Reveal()
{
    if (overall) {
        overall->FadeOut();
    }
}

void SceneTransitionsUI::RevealBelowHud()
{
    if (beneath && beneath->IsRunning()) {
        beneath->FadeOut();
    } else {
        Reveal();
    }
}

void SceneTransitionsUI::OnCreate()
{
    (belowHud ? beneath : overall) = this;
}

void SceneTransitionsUI::OnDisable()
{
    cover->SetActive(false); // the HUD was hidden, which ends the fading
}

void SceneTransitionsUI::FadeOut()
{
    cover->rect->SetAlpha(1);
    cover->SetActive(true);
    fading.Stop();
    fading = Start(Fade());
}

engine::Routine SceneTransitionsUI::Fade()
{
    co_await engine::During{TransitionTime,
                            [&](float share) { cover->rect->SetAlpha(1 - engine::ease::OutCubic(share)); }};
    cover->SetActive(false);
}

} // namespace ui
