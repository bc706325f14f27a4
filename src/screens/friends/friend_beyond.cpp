#include "screens/friends/friend_beyond.h"

#include "core/by_type.h"
#include "engine/ui/anchors.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "production/camera/camera_drag.h"
#include "screens/friends/friends_ui.h"
#include "screens/friends/ranking.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/universe_ui.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(FriendBeyond);

using services::Person;

void FriendBeyond::PlaceOn(UniverseMap& itsMap)
{
    auto& made = *engine::ui::Templates::Make("ui/friends/beyond", &itsMap.Screen().Cards(), false)
                      .Get<FriendBeyond>();
    made.map = itsMap;
    made.Owner().Get<engine::ui::WorldSpaceAnchor>()->camera = itsMap.Drag().Owner().Get<engine::Camera>();
    made.button->OnClick.Always(
        [&made] { PersistentUI::Current()->Find<FriendsUI>()->ShowProfile(Person(made.person)); });
    for (engine::Event<>* event :
         {&itsMap.OnOpen, &itsMap.OnCinematicEnd, &core::Get<services::People>().OnFriendsChange}) {
        made.news += event->Subscribe([&made] { made.Evaluate(); });
    }
}

void FriendBeyond::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Disc", button);
    parts.Bind("Face", face);
    parts.Bind("Name", name);
}

void FriendBeyond::Evaluate()
{
    const auto& planets = map->Galaxy().Planets();
    const auto hidden = std::ranges::find_if(
        planets, [](const auto& planet) { return planet->State() == progression::HangarState::Hidden; });
    const Person* nearest = nullptr;
    for (const Person& each : core::Get<services::People>().Friends()) {
        const core::HangarId place = each.progress.hangarMax;
        if (hidden != planets.end() && IsKnown(place) && place >= (*hidden)->hangar &&
            (!nearest || place < nearest->progress.hangarMax)) {
            nearest = &each;
        }
    }
    Owner().SetActive(nearest != nullptr);
    if (!nearest) {
        return;
    }
    person = *nearest;
    face->Show(person);
    name->SetText(person.name);
    Owner().Get<engine::ui::WorldSpaceAnchor>()->SetPivot(
        &map->Galaxy().GetNebula((*hidden)->hangar)->Owner());
}

} // namespace ui
