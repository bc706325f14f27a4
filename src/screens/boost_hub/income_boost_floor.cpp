/*
 * Runs the display on top of a hangar's tower that tells whether timed boosts are running. It
 * stays hidden while a main workstation is locked, and looks again whenever one is unlocked.
 * Boosts that start or expire switch it between two states: the active one shows the multiplier,
 * the shortest time left and the running boosts in turn, and the inactive one blinks and points to
 * batteries that the player has. A tap opens the boost popup.
 */
#include "screens/boost_hub/income_boost_floor.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/render/particles.h"
#include "engine/ui/collider.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/number/mathp.h"
#include "foundation/text/time_format.h"
#include "production/crews/work_areas.h"
#include "screens/boost_hub/income_boost_ui_popup.h"
#include "ui/hud/persistent_ui.h"

#include <fmt/format.h>

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(IncomeBoostFloor);
REGISTER_COMPONENT(IncomeBoostFloorStateActive);
REGISTER_COMPONENT(IncomeBoostFloorStateInactive);

namespace {

constexpr glm::vec3 PlaceOnTower{-0.6f, 1.55f, -1.05f};
constexpr glm::vec3 TouchSize{4.4f, 2.8f, 0.2f};

constexpr glm::vec3 LightPlace{0, 0.8f, 0}; // rises from the display's upper edge
constexpr glm::vec3 LightRoom{3.6f, 0.2f, 0.1f};

constexpr double SlideSeconds = 0.4;
// An icon comes in from +170, rests at 0 and leaves towards -170.
constexpr float WaitingPlace = 170; // beside its slot
constexpr double FadeSeconds = 0.5;

boosts::IncomeBoostManager& Boosts()
{
    return core::Get<boosts::IncomeBoostManager>();
}

} // namespace

IncomeBoostFloor& IncomeBoostFloor::Make(engine::Object& towerTop, production::Mission& mission)
{
    engine::Object& panel = engine::ui::Templates::Make("ui/boosts/boost_panel", &towerTop, false);
    panel.SetPosition(PlaceOnTower);
    panel.Add<engine::input::Collider>().size = TouchSize;
    auto& floor = *panel.Get<IncomeBoostFloor>();
    // Has to be set before Setup, which reads the hangar and its workstations through it.
    floor.mission = mission;
    floor.Setup();
    return floor;
}

void IncomeBoostFloor::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Active", active);
    parts.Bind("Inactive", inactive);
}

void IncomeBoostFloor::OnCreate()
{
    // The light must exist before UpdateStatus, which switches it on or off.
    light = engine::Object::Create("Light", &Owner(), false);
    light->SetPosition(LightPlace);
    light->Add<engine::ParticleEmitter>("boost_aura").effect.box = LightRoom;
    UpdateStatus();
    subscriptions += Boosts().OnBoostActivated.Subscribe([this] { UpdateStatus(); });
    subscriptions += Boosts().OnBoostExpired.Subscribe([this] { UpdateStatus(); });
    OnClick.Always([] { PersistentUI::Current()->Find<IncomeBoostUIPopup>()->Setup(); });
}

void IncomeBoostFloor::Setup()
{
    const bool isFirst = mission->info->HangarId() == core::HangarId::FirstHangar;
    const bool locked = MainWorkstationsLocked();
    // Until the player has been told of batteries, his first hangar has no display.
    const bool isIntroduced = core::Tutorial().WasStepTriggered(core::TutorialStepId::UseBattery);
    Owner().SetActive(!locked && (!isFirst || isIntroduced));
    // Setup runs again at an unlock. If the engineer is free by then but the elevator isn't, the
    // subscriptions are already there, and without this test they would be added a second time.
    if (locked && subscriptions.Empty()) {
        for (production::BaseWorkArea* area :
             {static_cast<production::BaseWorkArea*>(mission->engineers[0].Get()),
              static_cast<production::BaseWorkArea*>(mission->elevator.Get()),
              static_cast<production::BaseWorkArea*>(mission->deliverer.Get())}) {
            subscriptions += area->OnUnlock.Subscribe([this] { Setup(); });
        }
    }
}

// One locked post among the three is enough, and of the engineers just the first one counts.
bool IncomeBoostFloor::MainWorkstationsLocked() const
{
    return mission->engineers.empty() || mission->engineers[0]->IsLocked() || mission->elevator->IsLocked() ||
           mission->deliverer->IsLocked();
}

// Also called when a boost joins or leaves others that are still running. Nothing is switched
// then, but the active state is set up again, so that its multiplier and carousel match the new
// set.
void IncomeBoostFloor::UpdateStatus()
{
    const bool isBoosted = Boosts().HasTimedBoost();
    active->SetActive(isBoosted);
    inactive->SetActive(!isBoosted);
    light->SetActive(isBoosted);
    if (active->IsActive()) {
        active->Get<IncomeBoostFloorStateActive>()->Setup();
    }
}

void IncomeBoostFloorStateActive::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Multiplier", multiplierText);
    parts.Bind("Duration", durationText);
    parts.Bind("Icon", icon);
}

void IncomeBoostFloorStateActive::Setup()
{
    multiplierText->SetText(fmt::format("{}x", Boosts().TotalMultiplier()));
    // The old routines must end first, or two carousels would move the same icon. The carousel
    // also works on a list taken at its start, so a new set of boosts needs a new one.
    timer.Stop();
    timer = Start(CountDown());
    carousel.Stop();
    carousel = Start(Carousel());
}

engine::Routine IncomeBoostFloorStateActive::CountDown()
{
    for (;;) {
        // Asked anew at each step, so it follows whichever boost ends first. Below a minute the
        // text has a single unit.
        const engine::TimeSpan left = std::max(Boosts().GetMinimumDurationLeft(), engine::TimeSpan::Zero);
        durationText->SetText(left.TotalMinutes() < 1 ? foundation::TimeFormatter::FormatSingleUnit(left)
                                                      : foundation::TimeFormatter::Format(left));
        co_await engine::Seconds{1};
    }
}

// The boost that ends soonest stays longest.
engine::Routine IncomeBoostFloorStateActive::Carousel()
{
    // A copy, so that sorting and erasing leave the manager's own list alone. Permanent boosts go,
    // as they have no end to sort by.
    auto running = Boosts().ActiveIncomeBoosts();
    std::erase_if(running, [](const auto& boost) { return boost->isPermanent; });
    std::ranges::stable_sort(running, {}, [](const auto& boost) { return boosts::EndDate(*boost); });
    // A carousel that was stopped in the middle of a slide may have left the icon beside its slot.
    icon->Owner().rect->SetPosition({});
    // A single boost stands still and the routine is done.
    if (running.size() == 1) {
        icon->ShowBoost(running[0]->id, running[0]->multiplier);
    }
    // The list doesn't change in here, so this goes on until Setup stops it. With three boosts a
    // turn takes 10 + 3 + 3 seconds of rest and 3 times 0.8 of sliding, 18.4 in all.
    while (running.size() > 1) {
        for (const auto& boost : running) {
            icon->ShowBoost(boost->id, boost->multiplier);
            co_await Slide(WaitingPlace, 0);
            co_await engine::Seconds{boost == running.front() ? 10.0 : 3.0};
            co_await Slide(0, -WaitingPlace);
        }
    }
}

engine::Routine IncomeBoostFloorStateActive::Slide(float from, float to)
{
    // The ends are captured by value, and Hermite eases the movement between them.
    co_await engine::During{
        SlideSeconds, [=, this](float share) {
            icon->Owner().rect->SetPosition({foundation::Mathfx::Hermite(from, to, share), 0});
        }};
}

void IncomeBoostFloorStateInactive::Bind(engine::ui::Parts& parts)
{
    parts.Bind("InactiveBoostIcon", inactiveBoostIcon);
    parts.Bind("BatteriesAvailableIcon", batteriesAvailableIcon);
}

engine::Routine IncomeBoostFloorStateInactive::Animate()
{
    for (;;) {
        // Read once a turn, so that both parts agree: the inactive icon fades out exactly when the
        // other one follows. A turn takes about 5 seconds without batteries and about 9 with them.
        const bool hasBatteries =
            !economy::Player::Current().inventory.ItemsOf(economy::ItemClass::IncomeBoost).empty();
        co_await ShowInactive(hasBatteries);
        if (hasBatteries) {
            co_await ShowAvailable();
        }
    }
}

// Without batteries the icon starts and ends fully visible, so that one turn passes into the next
// without a gap. With them it fades in from nothing and out again, to make room for the other
// icon.
engine::Routine IncomeBoostFloorStateInactive::ShowInactive(bool fades)
{
    batteriesAvailableIcon->SetAlpha(0);
    inactiveBoostIcon->SetAlpha(fades ? 0 : 1);
    if (fades) {
        co_await engine::ui::Fade(inactiveBoostIcon, 1, FadeSeconds);
    }
    co_await engine::Seconds{4};
    // Three blinks of 0.35 seconds, each ending with the icon visible, which is where the fade
    // below begins.
    for (int blink = 0; blink < 3; ++blink) {
        inactiveBoostIcon->SetAlpha(0);
        co_await engine::Seconds{0.1};
        inactiveBoostIcon->SetAlpha(1);
        co_await engine::Seconds{0.25};
    }
    if (fades) {
        co_await engine::ui::Fade(inactiveBoostIcon, 0, FadeSeconds);
    }
}

// Leaves both icons invisible, which is how ShowInactive begins when it fades.
engine::Routine IncomeBoostFloorStateInactive::ShowAvailable()
{
    inactiveBoostIcon->SetAlpha(0);
    co_await engine::ui::Fade(batteriesAvailableIcon, 1, FadeSeconds);
    co_await engine::Seconds{2};
    co_await engine::ui::Fade(batteriesAvailableIcon, 0, FadeSeconds);
}

} // namespace ui
