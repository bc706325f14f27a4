#pragma once

#include "engine/scene/component.h"
#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"
#include "ui/widgets/button_click_repeater.h"

namespace production {
class BaseWorkArea;
}

namespace ui {

/// One look of a work area's button. Exactly one is shown; it follows the game only for that long.
class WorkAreaStateUI : public engine::Component {
public:
    void Setup(production::BaseWorkArea& itsArea);

    /// Whether the player may use it, as far as others are concerned.
    bool Interactable() const { return interactable; }
    void SetInteractable(bool to);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual void Follow() = 0;
    virtual void Evaluate() = 0;
    production::BaseWorkArea& WorkArea() const { return *area; }
    engine::ui::Button& Button() const { return *button; }

private:
    engine::Ref<production::BaseWorkArea> area;
    engine::Ref<engine::ui::Button> button;
    bool interactable = true;
};

/// Nobody works here yet: it shows the price, and hires the first one for it.
class WorkAreaLockedStateUI final : public WorkAreaStateUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnPresent() override;

private:
    void Follow() override;
    void Evaluate() override;
    void RefreshUnlockCost();

    foundation::Number shownCost{-1};
    engine::Ref<engine::Object> coin;
    engine::Ref<engine::ui::Text> price;
};

/// Shows the level and how many more the player could pay. A tap opens the upgrade panel, a hold buys level
/// after level.
class WorkAreaUnlockedStateUI final : public WorkAreaStateUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnPresent() override;

    /// The sign that the rest of the hangar waits for this area.
    bool IsBottleneckShown() const;

private:
    void Follow() override;
    void Evaluate() override;
    void EvaluateBottleneck();
    void Upgrade();

    engine::Ref<ButtonClickRepeater> repeater;
    engine::Ref<engine::ui::Text> level;
    engine::Ref<engine::Object> arrow;
    engine::Ref<engine::ui::Picture> arrowIcon;
    engine::Ref<engine::Object> sign;
    engine::RoutineHandle pop;
    int shownArrows = -1;
    bool isArrowStale = false; ///< there is other money since, or another bottleneck
};

/// An incident keeps the crew from working until the player has tapped it away.
class WorkAreaWarningStateUI final : public WorkAreaStateUI {
public:
    void Bind(engine::ui::Parts& parts);

    engine::Event<> OnTap;
    engine::ui::Bar& FillBar() const { return *bar; }
    engine::ui::Picture& Icon() const { return *icon; }

private:
    void Follow() override;
    void Evaluate() override;

    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Picture> icon;
};

} // namespace ui
