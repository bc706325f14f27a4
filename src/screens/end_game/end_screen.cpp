#include "screens/end_game/end_screen.h"

#include "core/by_type.h"
#include "engine/app/application.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

void EndScreen::TakeScreen()
{
    backdrop = Worlds::Enter(Backdrop::Page);
    hud = core::Get<PersistentUI>().Hide();
    Owner().SetActive(true);
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Open(*this);
    }
}

void EndScreen::OnDisable()
{
    if (engine::Application::IsQuitting() || !core::Find<PersistentUI>()) {
        return;
    }
    // Before the interface comes back, perhaps with a window that has waited there.
    if (CloseableUIManager* stack = CloseableUIManager::Current()) {
        stack->Close(*this, true);
    }
    hud.End();
    backdrop.End();
    OnClose(*this);
}

} // namespace ui
