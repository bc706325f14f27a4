#include "tutorial/steps/meet_friends.h"

#include "core/by_type.h"
#include "screens/friends/friends_ui.h"
#include "services/people/people.h"
#include "tutorial/steps/hangar.h"

namespace tutorial {

engine::Routine MeetFriends(Guide& guide)
{
    // Twice and no more. The substep keeps after how many launches the first time was.
    constexpr int launchesBetween = 4;
    const auto hasJoined = [] { return core::Get<services::People>().HasJoined(); };
    const auto isDue = [&guide] {
        return ui::FriendsUI::CanMeet() && Guide::IsCalm() &&
               RocketsLaunched() >= guide.Substep() + launchesBetween;
    };
    for (bool isLast = false; !isLast;) {
        while (!hasJoined() && !isDue()) {
            co_await engine::Seconds{1};
        }
        if (hasJoined()) {
            co_return;
        }
        isLast = guide.Substep() > 0;
        guide.Substep() = RocketsLaunched();
        co_await guide.Say("Main/tutorial_friends_01");
        ui::PersistentUI::Current()->Find<ui::FriendsUI>()->Open();
    }
}

} // namespace tutorial
