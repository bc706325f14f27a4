#pragma once

#include "engine/base/lock.h"
#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// Tells a newcomer on the map what he agrees to by playing, once there are pages where he can read it.
class PrivacyConsentUI : public engine::Component {
public:
    /// For as long as the lock lives; then it fades.
    static engine::Lock Show();

    void Bind(engine::ui::Parts& parts) { parts.Bind("Words", words); }
    void OnCreate() override;
    void OnEnable() override;

private:
    void Evaluate();

    engine::LockSet wanted;
    engine::Ref<engine::ui::Text> words;
    engine::RoutineHandle fading;
};

} // namespace ui
