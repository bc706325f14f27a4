#include "screens/friends/friends_here.h"

#include "core/by_type.h"
#include "engine/animation/easing.h"
#include "engine/ui/button.h"
#include "engine/ui/registry.h"
#include "screens/friends/face_ui.h"
#include "screens/friends/friends_ui.h"
#include "screens/universe_map/hangar_card.h"
#include "ui/audio/sound_effects_manager.h"

#include <fmt/format.h>

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(FriendsHere);

using services::Person;

void FriendsHere::Bind(engine::ui::Parts& parts)
{
    parts.Bind("First", faces[0]);
    parts.Bind("Second", faces[1]);
    parts.Bind("Third", faces[2]);
    parts.Bind("More", more);
}

void FriendsHere::OnCreate()
{
    for (std::size_t i = 0; i < faces.size(); ++i) {
        faces.at(i)->Get<engine::ui::Button>()->OnClick.Always([this, i] { Tap(i); });
    }
    place = Owner().FindAbove<HangarCard>()->Hangar();
    if (place != core::HangarId::Invalid) {
        subscriptions += core::Get<services::People>().OnFriendsChange.Subscribe([this] { Evaluate(); });
    }
}

void FriendsHere::OnEnable()
{
    spread = 0;
    if (place != core::HangarId::Invalid) {
        Evaluate();
    }
}

void FriendsHere::Evaluate()
{
    friends.clear();
    for (const Person& person : core::Get<services::People>().Friends()) {
        if (person.progress.hangarMax == place) {
            friends.push_back(person);
        }
    }
    std::ranges::stable_sort(friends, std::ranges::greater{},
                             [](const Person& person) { return person.progress.lifetimeSoftCurrency; });
    for (std::size_t i = 0; i < faces.size(); ++i) {
        faces.at(i)->SetActive(i < friends.size());
        if (i < friends.size()) {
            faces.at(i)->Find<FaceUI>()->Show(friends[i]);
            faces.at(i)->Child("Name")->Get<engine::ui::Text>()->SetText(friends[i].name);
        }
    }
    more->Owner().Parent()->SetActive(friends.size() > faces.size());
    more->SetText(fmt::format("+{}", friends.size() - std::min(friends.size(), faces.size())));
    ShowNames(spread > 0);
    Arrange();
}

void FriendsHere::Tap(std::size_t index)
{
    PlaySound(Sound::BasicClick);
    if (friends.size() > 1 && !spreading.IsRunning()) {
        spreading = Start(SpreadOut());
    } else if (index < friends.size()) {
        PersistentUI::Current()->Find<FriendsUI>()->ShowProfile(Person(friends[index]));
    }
}

engine::Routine FriendsHere::SpreadOut()
{
    constexpr double seconds = 6;
    co_await Move(1);
    ShowNames(true);
    co_await engine::RealSeconds{seconds};
    ShowNames(false);
    co_await Move(0);
}

engine::Routine FriendsHere::Move(float to)
{
    constexpr double seconds = 0.25;
    return [](FriendsHere& self, float from, float target) -> engine::Routine {
        co_await engine::During{seconds, [&self, from, target](float share) {
                                    self.spread = from + (target - from) * engine::ease::InOutSine(share);
                                    self.Arrange();
                                }};
    }(*this, spread, to);
}

// From the right edge to the left; side by side they need all of the card's width.
void FriendsHere::Arrange()
{
    constexpr float stacked = 52;
    constexpr float apart = 128;
    constexpr float shift = 64;
    const float step = stacked + (apart - stacked) * spread;
    for (std::size_t i = 0; i < faces.size(); ++i) {
        faces.at(i)->rect->SetPosition({shift * spread - step * static_cast<float>(i), 0});
    }
}

/// One alone always has his name with him.
void FriendsHere::ShowNames(bool all)
{
    for (const auto& face : faces) {
        face->Child("Name")->SetActive(all || friends.size() == 1);
    }
}

} // namespace ui
