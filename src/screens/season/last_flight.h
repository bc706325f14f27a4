#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/touch_area.h"
#include "ui/framework/closeable.h"

namespace ui {

class StageOverGame;

/// Who has built all of a season's rockets flies along with one of them, each time with the next. A tap leads
/// to the season's page.
class LastFlight : public Closeable {
public:
    static void Play();

    void Close() override;
    void OnClosed() override {}
    bool CanClose() const override { return !IsOpen(); }

    void Bind(engine::ui::Parts& parts) { parts.Bind("Touch", touch); }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::ui::TouchArea> touch;
};

} // namespace ui
