#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "screens/friends/face_ui.h"

#include <vector>

namespace ui {

/// Who somebody is and what he has done. The player changes his portrait here; to a friend he can fly.
class Profile : public engine::Component {
public:
    void Show(const services::Person& whom);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    void Visit() const;
    static void AskToLeave();

    services::Person person;
    engine::Ref<FaceUI> face;
    engine::Ref<engine::ui::Button> changePortrait;
    engine::Ref<engine::ui::Button> back;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> rockets;
    engine::Ref<engine::ui::Text> income;
    engine::Ref<engine::ui::Picture> planet;
    engine::Ref<engine::ui::Text> location;
    engine::Ref<engine::ui::Button> visit;
    engine::Ref<engine::Object> deeds;
    engine::Ref<engine::ui::Button> leave;
};

} // namespace ui
