#pragma once

#include "core/types/hangar_id.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "services/people/people.h"

#include <array>

namespace ui {

/// On a card of the map: the friends at its place, the richest in front. A tap spreads them out for a while,
/// and a tap on one of them then shows who he is.
class FriendsHere : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    void Evaluate();
    void Tap(std::size_t index);
    engine::Routine SpreadOut();
    engine::Routine Move(float to);
    void Arrange();
    void ShowNames(bool all);

    core::HangarId place = core::HangarId::Invalid;
    std::vector<services::Person> friends;
    std::array<engine::Ref<engine::Object>, 3> faces; // the first one in front
    engine::Ref<engine::ui::Text> more;
    float spread = 0; ///< from a stack (0) to side by side (1)
    engine::RoutineHandle spreading;
};

} // namespace ui
