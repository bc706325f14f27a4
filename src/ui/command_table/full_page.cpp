#include "ui/command_table/full_page.h"

#include "engine/ui/rect.h"
#include "engine/ui/registry.h"
#include "engine/ui/scroll_view.h"
#include "ui/command_table/command_table_tab.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/transitions/scene_transitions_ui.h"

namespace ui {

REGISTER_COMPONENT(BaseFullscreenUI);

namespace {
engine::Ref<BaseFullscreenUI> openPage;
}

BaseFullscreenUI* BaseFullscreenUI::CurrentOpenUI()
{
    return openPage.Get();
}

void BaseFullscreenUI::Connect(PersistentUI& hud)
{
    if (!tab.empty()) {
        hud.Footer().Child(tab)->Get<CommandTableTab>()->SetScreen(*this);
    }
}

void BaseFullscreenUI::Open()
{
    // One page at a time; what has been opened over it stays.
    if (BaseFullscreenUI* before = openPage.Get(); before && before != this) {
        CloseableUIManager::Current()->Close(*before, false);
    }
    Owner().SetActive(true);
    openPage = this;
    SceneTransitionsUI::RevealBelowHud();
}

void BaseFullscreenUI::Appear()
{
    backdrop = Worlds::Enter(Backdrop::Page);
    if (PersistentUI* hud = PersistentUI::Current()) {
        // What was open over the hangar would cover the page.
        for (CloseableUI* popup : hud->RocketUIPopups().FindAll<CloseableUI>()) {
            CloseableUIManager::Current()->Close(*popup, false);
        }
        skillCounter = skill ? hud->ShowSkillCounter() : engine::Lock();
        footer = foot ? hud->HideFooter() : engine::Lock();
    }
    for (engine::ui::ScrollView* view : Owner().FindAll<engine::ui::ScrollView>()) {
        view->SetOffset({0, 0});
    }
}

void BaseFullscreenUI::OnClosed()
{
    if (openPage.Get() == this) {
        openPage = nullptr;
    }
    CloseableUI::OnClosed();
    backdrop.End();
    skillCounter.End();
    footer.End();
    SceneTransitionsUI::RevealBelowHud();
}

void BaseFullscreenUI::ScrollTo(const engine::ui::Rect& element, float below)
{
    constexpr double duration = 0.2;
    if (auto* view = element.Owner().FindAbove<engine::ui::ScrollView>()) {
        view->ScrollTo(glm::max(view->OffsetOf(element) - glm::vec2(0, below), glm::vec2(0)), duration);
    }
}

void BaseFullscreenUI::SetVisibility(bool visible)
{
    Owner().rect->SetAlpha(visible ? 1 : 0);
}

} // namespace ui
