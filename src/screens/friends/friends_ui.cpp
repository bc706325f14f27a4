#include "screens/friends/friends_ui.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "screens/friends/join_sheet.h"
#include "screens/friends/portraits_ui.h"
#include "screens/hud/header_button.h"
#include "services/people/people.h"
#include "ui/popups/popup_manager.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(FriendsUI);

using foundation::Translate;
using services::Backend;
using services::People;

bool FriendsUI::CanMeet()
{
    const auto* people = core::Find<People>();
    return people && people->CanJoin();
}

void FriendsUI::Connect(PersistentUI& hud)
{
    // To his own profile; who hasn't joined learns how to.
    const auto open = [this] { ShowTab(core::Get<People>().HasJoined() ? Me : Friends); };
    hud.Find<OpenSocialButton>()->SetScreen(CanMeet() ? std::function<void()>(open) : nullptr);
}

void FriendsUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Title", title);
    parts.Bind("Tabs", tabs);
    parts.Bind("Join", joining);
    parts.Bind("Ladder", ladder);
    parts.Bind("Profile", profile);
}

engine::ui::Button& FriendsUI::TabButton(Tab tab) const
{
    return *tabs->Owner().FindAll<engine::ui::Button>().at(tab);
}

void FriendsUI::OnCreate()
{
    for (const Tab tab : {Friends, Season, Me}) {
        TabButton(tab).OnClick.Always([this, tab] { ShowTab(tab); });
    }
    PersistentUI::Current()->Find<PortraitsUI>()->OnClose.Always([this](Closeable&) {
        if (IsOpen()) {
            Refresh();
        }
    });
}

void FriendsUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    if (People* people = core::Find<People>()) {
        news += people->OnFriendsChange.Subscribe([this] { Refresh(); });
        news += people->OnJoinedChange.Subscribe([this] { Refresh(); });
        Start(AskForNews());
    }
}

void FriendsUI::OnDisable()
{
    news.Clear();
    OverlayedCloseableUI::OnDisable();
}

void FriendsUI::ShowTab(Tab tab)
{
    chosen = tab;
    visited.clear();
    if (!IsOpen()) {
        OverlayedCloseableUI::Open();
    }
    Refresh();
    if (ladder->IsRunning()) {
        ladder->ScrollToTop();
    }
}

void FriendsUI::ShowProfile(const services::Person& person)
{
    if (person.isMe) {
        ShowTab(Me);
        return;
    }
    if (!IsOpen()) {
        ShowTab(Friends);
    }
    visited = person.id;
    Refresh();
}

void FriendsUI::Refresh()
{
    const People& people = core::Get<People>();
    const auto& friends = people.Friends();
    const auto friendShown = std::ranges::find(friends, visited, &services::Person::id);
    const bool showsFriend = !visited.empty() && friendShown != friends.end();
    const bool showsProfile = chosen == Me || showsFriend;
    tabs->SetActiveToggle(chosen);
    TabButton(Season).Owner().SetActive(Ranking::HasSeason());
    profile->Owner().SetActive(showsProfile);
    joining->SetActive(!showsProfile && !people.HasJoined());
    ladder->Owner().SetActive(!showsProfile && people.HasJoined());
    const Ranking ranking = chosen == Season ? Ranking::Season() : Ranking::Rockets();
    if (showsProfile) {
        profile->Show(showsFriend ? *friendShown : people.Me());
        title->SetText(Translate("Main/leaderboard_profile_title"));
        return;
    }
    title->SetText(ranking.title);
    if (people.HasJoined()) {
        ladder->Show(ranking, people);
    }
}

engine::Routine FriendsUI::AskForNews()
{
    auto outcome = Backend::Outcome::Failed;
    People& people = core::Get<People>();
    if (people.HasJoined()) {
        co_await people.Refresh(outcome); // without an answer the friends stay as they were
    }
}

void FriendsUI::LeaveFriends()
{
    Start([]() -> engine::Routine {
        auto outcome = Backend::Outcome::Failed;
        co_await core::Get<People>().Leave(outcome);
        if (outcome != Backend::Outcome::Done) {
            PopupManager::DisplayDialog(Translate("Main/leaderboard_friends_title"),
                                        Translate(ProblemOf(outcome)), PopupManager::AboveEverything);
        }
    });
}

} // namespace ui
