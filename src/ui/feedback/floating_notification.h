#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// A "+5" that rises beside a counter and fades.
class FloatingNotification : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Value", value); }
    void OnCreate() override;
    /// It may be cut short with its counter.
    void OnDisable() override;
    void ShowNotification(int delta);

protected:
    virtual void AddListeners() = 0;

private:
    engine::Ref<engine::ui::Text> value;
    engine::RoutineHandle showing;
};

/// Gems that were earned.
class AdCurrencyNotification final : public FloatingNotification {
    void AddListeners() override;
};

/// What the piggy bank has kept of what was spent; told once the player knows the shop.
class PiggyBankNotification final : public FloatingNotification {
    void AddListeners() override;
};

} // namespace ui
