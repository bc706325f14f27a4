#pragma once

#include "core/hangar_id.h"
#include "engine/base/lock.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "ui/framework/closeable.h"
#include "ui/worlds/worlds.h"

#include <functional>

namespace ui {

/// After the launch of a season's rocket. Its prizes were paid while it was built.
class SeasonEndGameUI : public Closeable {
public:
    /// `atTheEnd` is called when the player leaves.
    static void Show(core::HangarId hangar, std::function<void()> atTheEnd);

    void Close() override;
    void OnClosed() override {}
    bool CanClose() const override { return !IsOpen(); }

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnDisable() override;

private:
    engine::Routine Celebrate();

    engine::Ref<engine::ui::Picture> place;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Picture> payload;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<engine::ui::TouchArea> touch;
    engine::Ref<engine::Object> tapToContinue;
    BackdropEntry backdrop;
    engine::Lock hud;
    std::function<void()> end;
};

} // namespace ui
