/*
 * Pays for a level and plays the celebration that follows. LevelUp upgrades the leader first, then
 * Show opens a stage over the game, and Setup compares his new level with the one before.
 * Celebrate runs as a routine through the cards, the new level and one line for each gain, with
 * Roll as the clock that a tap can cut short. Only one show is open at a time, and its start, its
 * end and its closing are reported by events that belong to the class, not to one show.
 */
#include "screens/leaders/leader_level_up.h"

#include "core/by_type.h"
#include "core/game_info.h"
#include "economy/balance/balance_of.h"
#include "economy/currency/currency.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_boost.h"
#include "screens/leaders/leader_numbers.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/hud/stage_over_game.h"
#include "ui/popups/no_money_ui.h"
#include "ui/widgets/statistic.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <exception>

namespace ui {

REGISTER_COMPONENT(LeaderLevelUp);

using engine::Routine;
using foundation::Translate;
using production::SuperWorkerBoostManager;

namespace {

constexpr double Entrance = 0.5;
constexpr double CardsTime = 0.8;
constexpr double GainTime = 0.5; // on the beat
constexpr double PauseAtEnd = 1;

// The one show there is. IsOpen also asks whether it is active, as the reference alone doesn't
// tell.
engine::Ref<StageOverGame> opened;

} // namespace

// The price is tested first so that a shortage leads to NoMoneyUI. The show follows only if
// Upgrade succeeded, so Setup can count on the leader already having his new level.
void LevelUp(const production::SuperWorkerView& leader)
{
    const economy::Currency price(leader.CurrentBalance().currencyUpgradeCost, core::CurrencyType::Hard);
    if (!price.CanSpend()) {
        PersistentUI::Current()->Find<NoMoneyUI>()->Show(price.type);
    } else if (const auto worker = leader.ActiveWorker(); worker && worker->Upgrade()) {
        LeaderLevelUp::Show(leader);
    }
}

// A call while a show is open does nothing and raises no event.
void LeaderLevelUp::Show(const production::SuperWorkerView& leader)
{
    if (IsOpen()) {
        return;
    }
    try {
        opened = &StageOverGame::Open("LevelUp", [&](engine::Object& scene) {
            auto& behind = scene.Add<LeaderStage>();
            auto& show = *engine::ui::Templates::Make("ui/leaders/level_up", &scene).Get<LeaderLevelUp>();
            // The backdrop is the leader's own hangar; without a post it is the one selected in
            // the collection.
            const core::HangarId hangar = leader.IsAssigned()
                                              ? leader.CurrentHangar()
                                              : core::Get<production::CollectionCenter>().SelectedHangar();
            behind.ShowPlace(hangar);
            behind.ShowLeader(&leader, *show.Owner().Child("Figure")->rect);
            show.stage = behind;
            show.Setup(leader);
        });
    } catch (const std::exception& error) {
        engine::Log::Error("Failed to celebrate {}: {}", leader.Id(), error.what());
        // All three events are raised in the order of a real show, so listeners that wait for any
        // of them go on.
        OnShow()();
        OnAnimationEnd()();
        OnEnd()(); // nobody may wait for a show that never begins
        return;
    }
    // Set before OnShow is raised, so a listener that hides the show at once still brings about
    // OnEnd.
    opened->OnLeave.Always([] { LeaderLevelUp::OnEnd()(); });
    OnShow()();
}

bool LeaderLevelUp::IsOpen()
{
    return opened && opened->Owner().IsActive();
}

void LeaderLevelUp::Hide()
{
    if (IsOpen()) {
        opened->Leave();
    }
}

// The event is made at the first call and lives as long as the program, so others can subscribe
// before any show exists.
engine::Event<>& LeaderLevelUp::OnShow()
{
    static engine::Event<> event;
    return event;
}

engine::Event<>& LeaderLevelUp::OnAnimationEnd()
{
    static engine::Event<> event;
    return event;
}

engine::Event<>& LeaderLevelUp::OnEnd()
{
    static engine::Event<> event;
    return event;
}

void LeaderLevelUp::Bind(engine::ui::Parts& parts)
{
    parts.Bind("TouchArea", touchArea);
    parts.Bind("Name", name);
    parts.Bind("LevelBefore", levelBefore);
    parts.Bind("Arrow", arrow);
    parts.Bind("LevelNow", levelNow);
    parts.Bind("Cards", cardsBar);
    parts.Bind("CardsText", cards);
    parts.Bind("Continue", tapToContinue);
}

// A tap is always noted, which ends the current Roll, but it closes the show only once Celebrate
// has finished.
void LeaderLevelUp::OnCreate()
{
    touchArea->OnClick.Always([this] {
        tapped = true;
        if (finished) {
            Hide();
        }
    });
}

// Runs after the upgrade, so the level before is the current one minus 1. For a leader who has
// just reached level 4, goal is what level 3 asked for and nextGoal what level 4 asks.
void LeaderLevelUp::Setup(const production::SuperWorkerView& leader)
{
    const auto level = [](int number) {
        return foundation::FormatText(Translate("Main/collection_card_level"), number);
    };
    const economy::SuperWorkerBalance& now = leader.CurrentBalance();
    const economy::SuperWorkerBalance* before =
        economy::Leaders().GetBalance(leader.Id(), leader.Level() - 1);
    // If there is no entry for the level before, the current one stands in, so before is never
    // null below.
    before = before ? before : &now;
    isFirst = leader.Level() <= 1;
    goal = before->cardUpgradeCost;
    cardsLeft = leader.CurrentCardAmountCapped();
    // 0 stands for the highest level; ShowCards then writes the maximum text and fills the bar.
    nextGoal = leader.IsMaxLevel() ? 0 : now.cardUpgradeCost;

    name->SetText(leader.Name());
    levelBefore->SetText(isFirst ? Translate("Main/collection_locked") : level(leader.Level() - 1));
    levelNow->SetText(level(leader.Level()));

    // The order here is the order on the screen: the duration first, then the passives.
    gains.push_back({"Duration", SuperWorkerBoostManager::DurationAt(*before),
                     SuperWorkerBoostManager::DurationAt(now), ShortTime});
    for (const LeaderPassive& passive : LeaderPassives) {
        gains.push_back({passive.row, passive.Of(*before), passive.Of(now), passive.format});
    }
    // Started last, because the routine reads the fields set above.
    Start(Celebrate());
}

// Calls show in each frame with the share of time gone by: 0.2 of 0.8 seconds gives 0.25. It ends
// with exactly 1, whether by time or by tap. The flag isn't reset here, so one tap also skips the
// Rolls that follow until somebody clears it. The function is taken by value so that it lives as
// long as the routine.
Routine LeaderLevelUp::Roll(double seconds, std::function<void(float)> show)
{
    const double start = engine::Now();
    while (!tapped && engine::Now() < start + seconds) {
        show(static_cast<float>((engine::Now() - start) / seconds));
        co_await engine::NextFrame;
    }
    show(1);
}

Routine LeaderLevelUp::Celebrate()
{
    PlaySound(Sound::CardUpgrade);
    // Counts down from the cards before the payment to those left. With 5 left and a goal of 20 it
    // runs from 25 / 20 through 15 / 20 to 5 / 20.
    const auto useCards = [this](float share) {
        ShowCards(cardsLeft + static_cast<int>(static_cast<float>(goal) * (1 - share)), goal);
    };
    useCards(0);
    // Only waits, but through Roll, so that a tap can shorten it.
    co_await Roll(Entrance, [](float) {});
    co_await Roll(CardsTime, useCards);
    stage->Celebrate();
    arrow->SetActive(true);
    levelNow->Owner().SetActive(true);
    Start(engine::ui::Appear(levelNow->Owner().rect));
    PlaySound(Sound::LevelUp);
    // The same cards are now measured against the next level's goal.
    ShowCards(cardsLeft, nextGoal);
    co_await Roll(GainTime, [](float) {});
    for (const Gain& gain : gains) {
        tapped = false; // each line is hurried by a tap of its own
        co_await ShowGain(gain);
    }
    // A plain wait, which a tap can't shorten, so the numbers stay for a moment before a tap can
    // close the show.
    co_await engine::Seconds{PauseAtEnd};
    // Set before the event, so that whoever hears it finds a show that a tap can close.
    finished = true;
    tapToContinue->SetActive(true);
    OnAnimationEnd()();
}

// The test for a goal above 0 also keeps the bar from dividing by zero.
void LeaderLevelUp::ShowCards(int amount, int towards)
{
    cards->SetText(towards > 0 ? fmt::format("{} / {}", amount, towards)
                               : Translate("Main/main_ui_fuel_max"));
    cardsBar->SetValue(towards > 0 ? static_cast<float>(amount) / static_cast<float>(towards) : 1, true);
}

Routine LeaderLevelUp::ShowGain(const Gain& gain)
{
    // The row is found by the name in the gain, so each name must exist in the template.
    engine::Object& row = *Owner().Child(gain.row);
    auto& line = *row.Find<Statistic>();
    // His first level gains nothing: it is what he comes with.
    const float before = isFirst ? 0 : gain.before;
    const float difference = gain.after - gain.before;
    const std::string increase = gain.format(std::abs(difference));
    // Times begin with a digit and get a plus, "5s" becoming "+5s"; percentages such as "-2%" keep
    // the sign they have.
    line.UpdateIncreaseValue(std::isdigit(static_cast<unsigned char>(increase.front())) ? "+" + increase
                                                                                        : increase);
    // Falls and differences up to 0.0005 show no increase.
    line.SetValueIncreaseActive(!isFirst && difference > 0.0005f);
    row.SetActive(true);
    row.rect->SetAlpha(1);
    Start(engine::ui::Appear(row.rect));
    PlaySound(Sound::CardShowStats);
    // The lambda refers to locals of this routine; they stay alive because it waits here until
    // Roll is done.
    co_await Roll(GainTime, [&](float share) {
        line.UpdateCurrentValue(gain.format(std::lerp(before, gain.after, share)));
    });
}

} // namespace ui
