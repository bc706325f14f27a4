#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/hud/persistent_ui.h"

#include <deque>
#include <string>

namespace ui {

/// Tells while the player does other things that a mission has come a good way or is complete, and of
/// achievements. One piece of news at a time.
class MissionToast : public engine::Component, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void OnEnable() override;

    /// Whether a step leads into another quarter of the goal, or to its end.
    static bool IsNews(int before, int now, int goal);

private:
    struct News {
        std::string picture;
        std::string_view style; ///< of the plate behind it
        std::string title;
        int before = 0;
        int now = 1;
        int goal = 1;
    };
    void Tell(News news);
    engine::Routine ShowAll();
    engine::Routine Show(News news);

    std::deque<News> queue;

    engine::Ref<engine::Object> plate;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Bar> progress;
};

} // namespace ui
