#include "tutorial/steps/meet_friends.h"

#include "core/by_type.h"
#include "screens/friends/friends_ui.h"
#include "services/people/people.h"
#include "tutorial/steps/hangar.h"

namespace tutorial {

engine::Routine MeetFriends(Guide& guide)
{
    // Soon, then with every fourth launch for a while. The substep keeps after how many the last time was.
    constexpr int launchesBetween = 4;
    constexpr int enough = 16;
    const auto hasJoined = [] { return core::Get<services::People>().HasJoined(); };
    const auto isDue = [&guide] {
        return ui::FriendsUI::CanMeet() && Guide::IsCalm() &&
               (guide.Substep() == 0 ||
                (RocketsLaunched() > guide.Substep() && RocketsLaunched() % launchesBetween == 0));
    };
    for (bool isLast = false; !isLast;) {
        while (!hasJoined() && !isDue()) {
            co_await engine::Seconds{1};
        }
        if (hasJoined()) {
            co_return;
        }
        if (guide.Substep() == 0) {
            co_await guide.Say("Main/tutorial_friends_01");
        }
        guide.Substep() = RocketsLaunched();
        isLast = guide.Substep() >= enough;
        ui::PersistentUI::Current()->Find<ui::FriendsUI>()->Open();
    }
}

} // namespace tutorial
