#include "screens/roulette/roulette_badge.h"

#include "boosts/roulette/boost_roulette.h"
#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/remote_settings.h"
#include "engine/animation/easing.h"
#include "engine/ui/registry.h"
#include "production/mission/objective_manager.h"
#include "screens/roulette/boost_roulette_ui.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

REGISTER_COMPONENT(RouletteNotificationBadge);

namespace Remote = economy::RemoteSettings::BoostRoulette;

namespace {
constexpr double SlideSeconds = 0.35;

/// The launch button stands where the label would be.
bool HasRoom()
{
    const auto* mission = core::Find<production::ObjectiveManager>();
    return !mission || !mission->IsIn(core::ObjectiveStateEnum::RocketLaunchObjectiveState);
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
}

void RouletteNotificationBadge::Evaluate(bool callsAtOnce)
{
    const auto* roulette = core::Find<boosts::BoostRoulette>();
    const bool isThere = roulette && !hidden.IsHeld() && !roulette->OnCooldown() &&
                         core::Tutorial().WasStepTriggered(core::TutorialStepId::GearOfFortune);
    whole->SetActive(isThere);
    reminding.Stop();
    label->Owner().SetActive(false);
    if (isThere && IsRunning()) {
        reminding = Start(Remind(callsAtOnce ? 0 : Remote::BadgeInitialCooldown.Value()));
    }
}

engine::Routine RouletteNotificationBadge::Remind(double delay)
{
    co_await engine::Seconds{delay};
    for (;;) {
        if (!HasRoom()) {
            co_await engine::Until{HasRoom};
        }
        co_await Expand();
        const double until = engine::Now() + Remote::BadgeExpandedDuration.Value();
        co_await engine::Until{[until] { return engine::Now() >= until || !HasRoom(); }};
        co_await Shrink();
        co_await engine::Seconds{Remote::BadgeAnimationCooldown.Value()};
    }
}

// The label grows out from behind the badge.
engine::Routine RouletteNotificationBadge::Expand()
{
    label->Owner().SetActive(true);
    co_await engine::During{SlideSeconds, [this](float share) {
                                label->SetScale({engine::ease::OutBack(share), 1});
                            }};
}

engine::Routine RouletteNotificationBadge::Shrink()
{
    co_await engine::During{SlideSeconds, [this](float share) {
                                label->SetScale({1 - engine::ease::InQuad(share), 1});
                            }};
    label->Owner().SetActive(false);
}

} // namespace ui
