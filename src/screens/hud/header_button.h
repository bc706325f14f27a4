#pragma once

#include "engine/scene/component.h"
#include "engine/ui/button.h"

#include <functional>

namespace ui {

/// A small button in the header. It is there as soon as there is something behind it.
class HeaderButton : public engine::Component {
public:
    void OnCreate() override;
    void SetScreen(std::function<void()> open);

    bool Interactable() const { return Button().IsInteractable(); }
    void SetInteractable(bool to) const { Button().SetInteractable(to); }

private:
    engine::ui::Button& Button() const { return *Owner().Get<engine::ui::Button>(); }

    std::function<void()> openScreen;
};

class OpenSettingsButton final : public HeaderButton {};
class OpenSocialButton final : public HeaderButton {};

} // namespace ui
