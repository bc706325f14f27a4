/*
 * Declares the card for one chosen leader at a time. Show comes first, as the rest works on the
 * leader it stores, and Refresh has to be called when his state has changed. Requests for his
 * details leave through OnInfo, while assigning is dealt with inside.
 */
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "production/leaders/leader_view.h"

namespace ui {

/// What can be done with the chosen leader. It lies over his card and its neighbours.
class SelectedWorkerCard : public engine::Component {
public:
    // Raised by the info and the upgrade button alike; a listener can't tell which one was tapped.
    engine::Event<const production::SuperWorkerView&> OnInfo;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void Show(const production::SuperWorkerView& chosen);
    void Refresh();
    /// None while it is hidden.
    const production::SuperWorkerView* Leader() const { return Owner().IsActiveSelf() ? leader : nullptr; }

    engine::ui::Button& InfoButton() const { return *info; }
    engine::ui::Button& UpgradeButton() const { return *upgrade; }
    engine::ui::Button& UnlockButton() const { return *unlock; }

private:
    void Assign() const;

    // Not owned, and still set after the card was hidden.
    const production::SuperWorkerView* leader = nullptr;
    engine::Ref<engine::ui::Picture> portrait;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::Object> workplace;
    engine::Ref<engine::ui::Button> info;
    engine::Ref<engine::ui::Button> upgrade;
    engine::Ref<engine::ui::Button> unlock;
    engine::Ref<engine::ui::Button> assign;
    engine::Ref<engine::ui::Button> unassign;
};

} // namespace ui
