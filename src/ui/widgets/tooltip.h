#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"

namespace ui {

/// A bubble that its button opens, until the next touch anywhere. One at a time. Things that share a bubble
/// open it themselves.
class Tooltip : public engine::Component {
public:
    void Open();
    /// For the thing that was touched; the next touch of the same one closes the bubble.
    void OpenFor(engine::Object& thing);
    void Close();

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDisable() override { Close(); }

protected:
    /// Not while the end of a mission is on the screen.
    virtual bool CanShow() const;

private:
    engine::Routine CloseAtNextTouch();

    engine::Ref<engine::Object> opener;
    engine::Ref<engine::Object> container;
    engine::RoutineHandle waiting;
};

} // namespace ui
