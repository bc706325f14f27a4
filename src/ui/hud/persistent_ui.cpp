/*
 * Decides which parts of the HUD are active and makes its screens when they are needed. Callers
 * change `wanted` or hold a lock, and Arrange works out the state of the parts from these, the
 * visible backdrop and the wallet. Initialize ties Arrange to changes from outside; Bind has to
 * come before it, as Arrange uses the bound parts unchecked. Screens wait in `unmade` until Find
 * or MakeScreens takes them from the front.
 */
#include "ui/hud/persistent_ui.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "engine/ui/rect.h"
#include "engine/ui/registry.h"
#include "production/mission/mission_events.h"
#include "services/play_statistics.h"
#include "ui/worlds/worlds.h"

namespace ui {

REGISTER_COMPONENT(PersistentUI);

PersistentUI* PersistentUI::Current()
{
    // Null without a session, so callers that may run that early have to check.
    const core::GameSession* session = core::GameSession::Current();
    return session ? session->Find<PersistentUI>() : nullptr;
}

void PersistentUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Header", header);
    parts.Bind("Pages", pages);
    parts.Bind("Footer", footer);
    parts.Bind("ObjectiveManagerUI", objective);
    parts.Bind("Body", body);
    parts.Bind("Boosts", boosts);
    parts.Bind("Offers", offers);
    parts.Bind("Badges", badges);
    parts.Bind("Toasts", toasts);
    parts.Bind("RocketUIPopups", rocketUIPopups);
    parts.Bind("Popups", popups);
    parts.Bind("Modals", modals);
    parts.Bind("Overlays", overlays);
    parts.Bind("BlackOverlay", blackOverlay);
    parts.Bind("Cash", cash);
    parts.Bind("Gems", gems);
    parts.Bind("Skill", skillPoints);
    parts.Bind("HeaderButtons", headerButtons);
}

void PersistentUI::Initialize()
{
    subscriptions +=
        economy::Player::Current().adCurrencyWallet.OnChange.Subscribe([this](int) { Arrange(); });
    subscriptions += Worlds::OnChange().Subscribe([this] { Arrange(); });
    subscriptions += footerHidden.OnChange().Subscribe([this] { Arrange(); });
    subscriptions += skillShown.OnChange().Subscribe([this] { Arrange(); });
    // Switches the whole object and leaves `wanted` alone, so the parts come back as they were.
    subscriptions += hidden.OnChange().Subscribe([this] { Owner().SetActive(!hidden.IsHeld()); });
    // A launch has hidden most of it.
    subscriptions += core::Get<production::MissionEvents>().OnMissionStart.Subscribe([this] { EnableAll(); });
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe(
        [](bool) { core::Get<services::PlayStatistics>().ResetSessionTime(); });
    Arrange();
}

void PersistentUI::SetUnmade(const std::vector<std::function<void()>>& makers)
{
    // Replaces makers that haven't run yet.
    unmade.assign(makers.begin(), makers.end());
}

engine::Routine PersistentUI::MakeScreens()
{
    // Asked again after each frame, because Find may have used up makers in between. Three makers
    // that nobody looks for take three frames.
    while (!unmade.empty()) {
        MakeNextScreen();
        co_await engine::NextFrame;
    }
}

void PersistentUI::MakeNextScreen() const
{
    // The function is moved out because pop_front destroys the stored one. The list must not be
    // empty here; both callers check that.
    const auto make = std::move(unmade.front());
    unmade.pop_front(); // first: it may look for another one
    make();
}

void PersistentUI::SetBodyElementsActive(bool active)
{
    wanted.body = active;
    Arrange();
}

void PersistentUI::EnableAll()
{
    // Gives back what PrepareToLaunch holds. DisableAll doesn't.
    cashRests.End();
    Want({true, true, true, true});
}

void PersistentUI::PrepareToLaunch()
{
    cashRests = cash->rect->locks.Hold();
    // Fields that aren't named are false, so objective, footer and body go, and the header buttons
    // with the footer.
    Want({.header = true});
}

void PersistentUI::Want(const Wanted& now)
{
    wanted = now;
    Arrange();
}

void PersistentUI::Arrange()
{
    // With everything wanted and the hangar out of sight, header and footer stay while objective
    // and body go. A held footerHidden takes the footer only, not the header buttons.
    const bool inHangar = Worlds::IsVisible(Backdrop::Hangar);
    header->SetActive(wanted.header);
    headerButtons->SetActive(wanted.footer); // they lead away from the hangar, too
    objective->SetActive(wanted.objective && inHangar);
    body->SetActive(wanted.body && inHangar);
    footer->SetActive(wanted.footer && !footerHidden.IsHeld());
    // Skill points and gems share a place, so one lock shows the first and hides the second. Gems
    // go by the total ever earned: a balance spent down to zero still shows.
    skillPoints->SetActive(skillShown.IsHeld());
    // Who has never had a gem needn't know of them.
    gems->SetActive(!skillShown.IsHeld() && economy::Player::Current().adCurrencyWallet.TotalEarned() > 0);
}

} // namespace ui
