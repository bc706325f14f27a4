#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/friends/ladder.h"
#include "screens/friends/profile.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"
#include "ui/widgets/toggle_group.h"

namespace ui {

/// The player and his friends: who is how far, in all and in the season, and who they are. Whoever hasn't
/// joined them begins a group, or gives the number of his invitation.
class FriendsUI : public OverlayedCloseableUI, public HudScreen {
public:
    /// There is somewhere to meet friends; else nothing of them is shown.
    static bool CanMeet();

    void Connect(PersistentUI& hud) override;

    void Open() override { ShowTab(Friends); }
    void ShowSeason() { ShowTab(Season); }
    /// The player's own has a tab; a friend's lies over the ladder that led there.
    void ShowProfile(const services::Person& person);
    /// Back to where it was opened.
    void LeaveProfile() { ShowTab(chosen); }
    void LeaveFriends();

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    enum Tab { Friends, Season, Me };
    engine::ui::Button& TabButton(Tab tab) const;
    void ShowTab(Tab tab);
    void Refresh();
    engine::Routine AskForNews();

    engine::Ref<engine::ui::Text> title;
    engine::Ref<ToggleGroup> tabs;
    engine::Ref<engine::Object> joining;
    engine::Ref<Ladder> ladder;
    engine::Ref<Profile> profile;
    Tab chosen = Friends;
    std::string visited; ///< the friend whose profile is shown
    engine::Subscriptions news;
};

} // namespace ui
