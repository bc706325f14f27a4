#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/friends/face_ui.h"

namespace ui {

class UniverseMap;

/// At the edge of the clouds that hide the rest of the map: the nearest friend who is behind them.
class FriendBeyond : public engine::Component {
public:
    static void PlaceOn(UniverseMap& itsMap);

    void Bind(engine::ui::Parts& parts);

private:
    void Evaluate();

    engine::Ref<UniverseMap> map;
    services::Person person;
    engine::Ref<FaceUI> face;
    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::ui::Text> name;
    engine::Subscriptions news; // also while nobody is shown
};

} // namespace ui
