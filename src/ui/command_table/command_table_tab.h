#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/command_table/full_page.h"
#include "ui/widgets/notification_badge.h"

#include <functional>
#include <string>

namespace ui {

/// One of the big buttons at the foot of the screen. While its screen is open, a way back stands in its
/// place.
class CommandTableTab : public engine::Component {
public:
    engine::Event<CommandTableTab&> OnClick;
    engine::Event<CommandTableTab&> OnTabOpen;
    engine::Event<CommandTableTab&> OnTabClose;

    std::string icon;

    static void Describe(auto& self, auto& fields) { fields("icon", self.icon); }
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    /// What it opens. A tab without a screen stays locked.
    void SetScreen(BaseFullscreenUI& screen);
    void SetScreen(BaseFullscreenUI& screen, std::function<void()> open);
    /// The same for what isn't a page; whoever opens and closes it tells HandleOpen and HandleClose.
    void SetScreen(std::function<void()> open, std::function<void()> close);
    void HandleOpen();
    void HandleClose();
    bool IsOpen() const { return back->Owner().IsActiveSelf(); }
    void Select() const { openScreen(); }
    void Deselect() const { closeScreen(); }

    /// Locked until the game has introduced what is behind it.
    bool Locked() const { return locked || !openScreen; }
    void SetLocked(bool to);
    /// What a locked one waits for: how much of rockets, as short as it stands beside the lock, and in words
    /// for whoever taps it.
    struct Wait {
        std::string rockets{};
        std::string words{};
    };
    void SetWait(Wait to);
    const Wait& WaitsFor() const { return waitsFor; }
    bool Interactable() const { return button->IsInteractable(); }
    void SetInteractable(bool to);

    NotificationBadge& Badge() const { return *badge; }
    /// Something is wrong there.
    void ShowWarning(bool to);
    bool IsWarning() const { return warning; }

    engine::ui::Button& TabButton() const { return *button; }

private:
    void Evaluate();

    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::ui::Button> back;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<NotificationBadge> badge;
    engine::Ref<engine::Object> wait;
    engine::Ref<engine::ui::Text> rockets;
    std::function<void()> openScreen;
    std::function<void()> closeScreen;
    bool locked = false;
    Wait waitsFor;
    bool interactable = true;
    bool warning = false;
};

} // namespace ui
