/*
 * Keeps a faint badge on the HUD while the wheel is open to the player, and unfolds its label now
 * and then as a reminder. Events from the roulette, its screen, the tutorial and the two holds
 * lead to Evaluate, which resets the look and starts Remind afresh. Remind then loops through
 * Expand, a wait and Shrink until Evaluate stops it.
 */
#include "screens/roulette/roulette_badge.h"

#include "boosts/roulette/boost_roulette.h"
#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/remote_settings.h"
#include "engine/ui/registry.h"
#include "foundation/number/mathp.h"
#include "production/mission/objective_manager.h"
#include "screens/roulette/boost_roulette_ui.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(RouletteNotificationBadge);

namespace Remote = economy::RemoteSettings::BoostRoulette;

namespace {
constexpr double FadeSeconds = 0.5;
constexpr double SlideSeconds = 0.5;
constexpr float Resting = 0.3f; // how much of it is to be seen

/// The first spin is the free one, and the launch button stands where the label would be.
bool CanCall()
{
    const auto& roulette = core::Get<boosts::BoostRoulette>();
    const auto* mission = core::Find<production::ObjectiveManager>();
    // Without an objective manager there's no launch state to wait for.
    return roulette.AvailableSpins() == roulette.MaxSpins() &&
           (!mission || !mission->IsIn(core::ObjectiveStateEnum::RocketLaunchObjectiveState));
}
} // namespace

void RouletteNotificationBadge::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Roulette", whole);
    parts.Bind("Roulette/Badge", button);
    label = parts.Get<engine::Object>("Roulette/Label").rect;
}

void RouletteNotificationBadge::OnCreate()
{
    button->OnClick.Always([] { PersistentUI::Current()->Find<BoostRouletteUI>()->Open(); });
    if (auto* roulette = core::Find<boosts::BoostRoulette>()) {
        subscriptions += roulette->OnCooldownStart.Subscribe([this] { Evaluate(); });
        subscriptions += roulette->OnCooldownEnd.Subscribe([this] { Evaluate(true); });
    }
    if (auto* screen = Owner().FindAbove<PersistentUI>()->Find<BoostRouletteUI>()) {
        subscriptions += screen->OnClose.Subscribe([this](Closeable&) { Evaluate(); });
    }
    subscriptions += core::Tutorial().OnSequenceAdvance.Subscribe([this] { Evaluate(); });
    subscriptions += hidden.OnChange().Subscribe([this] { Evaluate(true); });
    subscriptions += calling.OnChange().Subscribe([this] {
        // The release needs no handling here: Remind watches the hold itself and folds the label
        // in its own time. Evaluating then would cut the label off at once.
        if (calling.IsHeld()) {
            Evaluate();
        }
    });
}

void RouletteNotificationBadge::Evaluate(bool callsAtOnce)
{
    const auto* roulette = core::Find<boosts::BoostRoulette>();
    const bool isThere = roulette && !hidden.IsHeld() && !roulette->OnCooldown() &&
                         core::Tutorial().WasStepTriggered(core::TutorialStepId::GearOfFortune);
    whole->SetActive(isThere);
    // The old reminder may be stopped halfway through an animation, so label and alpha are put
    // back before a new one starts.
    reminding.Stop();
    label->Owner().SetActive(false);
    whole->rect->SetAlpha(Resting);
    if (isThere && IsRunning()) {
        reminding = Start(Remind(callsAtOnce || calling.IsHeld() ? 0 : Remote::BadgeInitialCooldown.Value()));
    }
}

engine::Routine RouletteNotificationBadge::Remind(double delay)
{
    co_await engine::Seconds{delay};
    for (;;) {
        if (!CanCall()) {
            co_await engine::Until{CanCall};
        }
        co_await Expand();
        const double until = engine::Now() + Remote::BadgeExpandedDuration.Value();
        // With a duration of 5 that begins at 100, the label folds at 105, or later if calling is
        // held beyond that. It folds early, held or not, when CanCall turns false.
        co_await engine::Until{
            [=, this] { return (engine::Now() >= until && !calling.IsHeld()) || !CanCall(); }};
        co_await Shrink();
        co_await engine::Seconds{Remote::BadgeAnimationCooldown.Value()};
    }
}

engine::Routine RouletteNotificationBadge::Fade(float to)
{
    // Starts from the present alpha, so the badge doesn't jump.
    const float from = whole->rect->Alpha();
    co_await engine::During{FadeSeconds, [=, this](float share) {
                                whole->rect->SetAlpha(foundation::Mathfx::Hermite(from, to, share));
                            }};
}

// The label grows out from behind the badge.
engine::Routine RouletteNotificationBadge::Slide(float from, float to)
{
    co_await engine::During{SlideSeconds, [=, this](float share) {
                                const float width = foundation::Mathfx::Berp(from, to, share);
                                // Berp swings past its target, which takes it below 0 when the
                                // label folds. A negative scale would mirror the label, so the
                                // width stops at 0.
                                label->SetScale({std::max(0.0f, width), 1});
                            }};
}

engine::Routine RouletteNotificationBadge::Expand()
{
    // Set before the label is activated, or it would be seen at its old width during the fade.
    label->SetScale({0, 1});
    label->Owner().SetActive(true);
    co_await Fade(1);
    co_await Slide(0, 1);
}

engine::Routine RouletteNotificationBadge::Shrink()
{
    co_await Slide(1, 0);
    label->Owner().SetActive(false);
    co_await Fade(Resting);
}

} // namespace ui
