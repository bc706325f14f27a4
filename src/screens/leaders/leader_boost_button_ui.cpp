/*
 * Shows the boost of a mission's leader in one of three looks and starts it on a tap. Setup has to
 * come before any tap, since the click reads the mission. Events of the leader, the mission and
 * the tutorial lead to EvaluateButtonState, which derives the look from the boost manager; Show
 * applies it and, unless the boost is ready, starts CountDown to move the ring and the note.
 */
#include "screens/leaders/leader_boost_button_ui.h"

#include "core/game_info.h"
#include "core/tutorial_progress.h"
#include "engine/scene/now.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/time_format.h"
#include "production/leaders/leader.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"

#include <algorithm>
#include <array>

namespace ui {

REGISTER_COMPONENT(SuperWorkerBoostButtonUI);

void SuperWorkerBoostButtonUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Boost", button);
    parts.Bind("Boost/Ring", ring);
    parts.Bind("Boost/Icon", icon);
    parts.Bind("Boost/Note", note);
    parts.Bind("Glow", glow);
}

void SuperWorkerBoostButtonUI::OnCreate()
{
    button->OnClick.Always([this] {
        auto& boost = mission->info->SuperWorker().BoostManager();
        // Asked again at the tap, so neither the sound nor the boost depends on what was drawn
        // last.
        if (boost.BoostAvailable()) {
            PlaySound(Sound::BoostButton);
            boost.TriggerBoost();
        }
    });
}

void SuperWorkerBoostButtonUI::Setup(production::Mission& itsMission)
{
    mission = itsMission;
    // Each call adds subscriptions and drops none, so one call per button is enough.
    subscriptions += mission->info->OnSuperWorkerChange.Subscribe([this] { FollowLeader(); });
    subscriptions += core::Tutorial().OnSequenceAdvance.Subscribe([this] { EvaluateButtonState(); });
    FollowLeader();
}

void SuperWorkerBoostButtonUI::FollowLeader()
{
    // The previous leader's events go first, or his boost would go on redrawing the button of his
    // successor.
    leaderEvents.Clear();
    production::SuperWorker& leader = mission->info->SuperWorker();
    if (!leader.IsDefault()) {
        auto& boost = leader.BoostManager();
        for (engine::Event<>* change :
             {&boost.OnBoostStart, &boost.OnBoostEnd, &boost.OnCooldownStart, &boost.OnCooldownEnd}) {
            leaderEvents += change->Subscribe([this] { EvaluateButtonState(); });
        }
    }
    Owner().SetActive(!leader.IsDefault());
    EvaluateButtonState();
}

void SuperWorkerBoostButtonUI::EvaluateButtonState()
{
    // OnEnable can come before Setup, while there is no mission yet.
    if (!mission || !IsRunning() || mission->info->SuperWorker().IsDefault()) {
        return;
    }
    const auto& boost = mission->info->SuperWorker().BoostManager();
    // Availability is asked first; what is neither available nor active is resting.
    Show(boost.BoostAvailable() ? Look::Ready : boost.BoostActive() ? Look::Active : Look::Resting);
}

void SuperWorkerBoostButtonUI::Show(Look look)
{
    // In the order of Look, whose value is the index.
    constexpr std::array rings{"boostReady", "boostActive", "boostResting"};
    engine::ui::ApplyStyle(ring->Owner(), rings[static_cast<std::size_t>(look)]);
    icon->SetSource(SkillPicture(mission->info->SuperWorker().MainActiveSkill(), look == Look::Active));
    icon->Area().SetAlpha(look == Look::Resting ? 0.45f : 1);
    button->SetInteractable(look == Look::Ready);
    button->Owner().Get<engine::ui::Motion>()->SetEnabled(look == Look::Ready);
    // The glow depends on a tutorial step, which is why Setup listens to the tutorial too.
    glow->SetActive(look == Look::Ready &&
                    core::Tutorial().InProgress(core::TutorialStepId::NewLeaderUnlocked));
    note->Owner().SetActive(look != Look::Ready);
    // Two countdowns would write different values to the same ring and note, so the old one stops
    // before another starts.
    timer.Stop();
    if (look == Look::Ready) {
        ring->look.sweep = 1;
        ring->Refresh();
    } else {
        timer = Start(CountDown(look));
    }
}

// Runs until Show stops it and never changes the look itself: that is left to the boost's events.
// Time left is taken from the clock in each round, so late wake-ups don't add up.
engine::Routine SuperWorkerBoostButtonUI::CountDown(Look look)
{
    for (;;) {
        const production::SuperWorker& leader = mission->info->SuperWorker();
        const bool isActive = look == Look::Active;
        auto& boost = mission->info->SuperWorker().BoostManager();
        const engine::DateTime end = isActive ? boost.BoostEndTime() : boost.CooldownEndTime();
        const double left = std::max(0.0, (end - engine::UtcNow()).TotalSeconds());
        const double whole = isActive ? boost.Duration() : leader.Balance().abilityCooldown;
        // With 30 of 120 seconds left the share is 0.25: an active boost shows a ring of 0.25 that
        // empties, a resting one 0.75 that fills. The floor of 1 avoids a division by zero.
        const auto share = static_cast<float>(std::clamp(left / std::max(whole, 1.0), 0.0, 1.0));
        ring->look.sweep = isActive ? share : 1 - share;
        ring->Refresh();
        note->SetText(foundation::TimeFormatter::FormatSingleUnit(left));
        // With 0.4 seconds left it waits just those 0.4, so the end is drawn on time. At zero it
        // waits a full second, so the loop doesn't spin until the look changes.
        co_await engine::Seconds{left > 0 && left < 1 ? left : 1.0};
    }
}

} // namespace ui
