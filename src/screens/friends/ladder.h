#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "screens/friends/ladder_place.h"

#include <array>

namespace ui {

/// The player among his friends: the first three on a podium, the next ones below it, and he himself always
/// at its foot, with whom he can overtake next.
class Ladder : public engine::Component {
public:
    void Show(const Ranking& ranking, const services::People& people);
    void ScrollToTop() { scroll->SetOffset({0, 0}); }

    void Bind(engine::ui::Parts& parts);

private:
    std::array<engine::Ref<LadderPlace>, 3> podium;
    engine::Ref<engine::ui::ScrollView> scroll;
    engine::Ref<engine::Object> rungs;
    engine::Ref<LadderPlace> mine;
    engine::Ref<engine::ui::Text> invitation;
    engine::Ref<engine::ui::Text> next;
};

} // namespace ui
