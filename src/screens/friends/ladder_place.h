#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "screens/friends/face_ui.h"
#include "screens/friends/ranking.h"

namespace ui {

/// Somebody on the ladder: on the podium, on a rung below, or the player at its foot. A tap shows who it is.
class LadderPlace : public engine::Component {
public:
    /// The first place is 0.
    void Show(const Ranking& ranking, const Ranking::Place& who, int place);
    /// Nobody has got there yet.
    void ShowFree();

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    services::Person person;
    engine::Ref<FaceUI> face;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::Object> points;
    engine::Ref<engine::ui::Text> score;
    engine::Ref<engine::ui::Picture> scored;
    // Not everywhere
    engine::Ref<engine::ui::Text> number;
    engine::Ref<engine::ui::Picture> medal;
    engine::Ref<engine::ui::Text> location;
};

} // namespace ui
