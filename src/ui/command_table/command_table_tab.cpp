#include "ui/command_table/command_table_tab.h"

#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/framework/closeable_ui_manager.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(CommandTableTab);

void CommandTableTab::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Tab", button);
    parts.Bind("Return", back);
    parts.Bind("Icon", picture);
    parts.Bind("Badge", badge);
    parts.Bind("Wait", wait);
    parts.Bind("Rockets", rockets);
}

void CommandTableTab::OnCreate()
{
    picture->SetSource(icon);
    badge->SetBadgeCount(0);
    button->OnClick.Always([this] {
        PlaySound(Sound::BasicClick);
        OnClick(*this);
    });
    button->OnRefused.Always([this] {
        if (wait->IsActive()) {
            constexpr float large = 1.5f;
            Start(engine::ui::Pop(wait->rect, large));
        }
    });
    back->OnClick.Always([] {
        PlaySound(Sound::ClosePopup);
        // Also what the page has opened over itself.
        CloseableUIManager& windows = *CloseableUIManager::Current();
        windows.AnyCloseableOpen() ? windows.CloseAll() : windows.Close();
    });
    Evaluate();
}

void CommandTableTab::SetScreen(BaseFullscreenUI& screen)
{
    SetScreen(screen, [&screen] { screen.Open(); });
}

void CommandTableTab::SetScreen(BaseFullscreenUI& screen, std::function<void()> open)
{
    subscriptions += screen.OnOpen.Subscribe([this] { HandleOpen(); });
    subscriptions += screen.OnClose.Subscribe([this](Closeable&) { HandleClose(); });
    // Not what has been opened over it: that may be the next tab's screen.
    SetScreen(std::move(open), [&screen] { CloseableUIManager::Current()->Close(screen, false); });
}

void CommandTableTab::SetScreen(std::function<void()> open, std::function<void()> close)
{
    openScreen = std::move(open);
    closeScreen = std::move(close);
    Evaluate();
}

void CommandTableTab::HandleOpen()
{
    button->Owner().SetActive(false);
    back->Owner().SetActive(true);
    OnTabOpen(*this);
}

void CommandTableTab::HandleClose()
{
    back->Owner().SetActive(false);
    button->Owner().SetActive(true);
    OnTabClose(*this);
}

void CommandTableTab::SetLocked(bool to)
{
    locked = to;
    Evaluate();
}

void CommandTableTab::SetWait(Wait to)
{
    waitsFor = std::move(to);
    Evaluate();
}

void CommandTableTab::SetInteractable(bool to)
{
    interactable = to;
    Evaluate();
}

void CommandTableTab::ShowWarning(bool to)
{
    warning = to;
    Evaluate();
}

void CommandTableTab::Evaluate()
{
    button->SetInteractable(interactable && !Locked());
    back->SetInteractable(interactable);
    picture->SetOverride(Locked() ? "lock" : warning ? "warn" : "");
    picture->Owner().Get<engine::ui::Motion>()->SetEnabled(warning && !Locked());
    badge->Owner().rect->SetAlpha(Locked() ? 0 : 1);
    wait->SetActive(Locked() && !waitsFor.rockets.empty());
    rockets->SetText(waitsFor.rockets);
}

} // namespace ui
