#pragma once

#include "core/types/hangar_id.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "screens/end_game/end_screen.h"

#include <functional>

namespace ui {

/// After the launch of a season's rocket. Its prizes were paid while it was built.
class SeasonEndGameUI : public EndScreen {
public:
    /// `atTheEnd` is called when the player leaves.
    static void Show(core::HangarId hangar, std::function<void()> atTheEnd);

    void Close() override;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    engine::Routine Celebrate();

    engine::Ref<engine::ui::Picture> place;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Picture> payload;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<engine::ui::TouchArea> touch;
    engine::Ref<engine::Object> tapToContinue;
    std::function<void()> end;
};

} // namespace ui
