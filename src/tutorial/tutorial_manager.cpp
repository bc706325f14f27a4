#include "tutorial/tutorial_manager.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/ui/templates.h"
#include "foundation/data/enum.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/mission/mission_events.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "services/remote_config/remote_config_manager.h"
#include "tutorial/analytics.h"
#include "tutorial/guide.h"
#include "tutorial/remote_settings.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/launches_to_go.h"

#include <algorithm>
#include <utility>

namespace tutorial {

using core::TutorialSequenceId;
using core::TutorialStepId;
using engine::Routine;

namespace {

bool IsDynamic(TutorialStepId step)
{
    return static_cast<int>(step) >= 100;
}

int RocketsLaunched()
{
    return core::GameSession::Current()->Model().totalRocketsLaunched;
}

std::span<const Step> StepsBeside(TutorialStepId step)
{
    return IsDynamic(step) ? DynamicSteps() : MainSteps();
}

const Step& FindStep(TutorialStepId step)
{
    return *std::ranges::find(StepsBeside(step), step, &Step::id);
}

/// The step that brings what is behind a tab.
struct Introduction {
    ui::CommandTableTab& (ui::CommandTableUI::*tab)() const;
    TutorialStepId step;
};
constexpr Introduction Introductions[] = {
    {&ui::CommandTableUI::UniverseMapTab, TutorialStepId::FirstPlanetProgress},
    {&ui::CommandTableUI::CollectionCenterTab, TutorialStepId::NewLeaderUnlocked},
    {&ui::CommandTableUI::ShopTab, TutorialStepId::OneMoreLaunch},
    {&ui::CommandTableUI::ResearchCenterTab, TutorialStepId::ResearchCenter},
    {&ui::CommandTableUI::ChallengeCenterTab, TutorialStepId::MissionCenter},
};

} // namespace

void TutorialManager::Setup(core::TutorialModel& saved)
{
    model = &saved;
    auto& sequences = saved.sequences;
    auto known =
        std::ranges::find(sequences, TutorialSequenceId::Main, &core::TutorialSequenceModel::sequenceId);
    const bool isOlder = known == sequences.end();
    if (isOlder) {
        sequences.push_back(std::make_shared<core::TutorialSequenceModel>(TutorialSequenceId::Main));
        known = sequences.end() - 1;
        // Whoever has flown before there was a guide knows the way.
        (*known)->completed = RocketsLaunched() > 0;
    }
    main = known->get();
    main->lastCompletedStep = std::max(main->lastCompletedStep, -1);
    for (const Step& step : DynamicSteps()) {
        if (!RecordOf(step.id)) {
            const bool isPast = isOlder && RocketsLaunched() > step.rockets;
            saved.dynamicSequence.steps.push_back(
                std::make_shared<core::DynamicSequenceStepModel>(step.id, isPast));
        }
    }
    if (main->lastCompletedStep < 0 && !main->completed) {
        Analytics::TutorialMainSequenceBegin();
        Analytics::TutorialStep(TutorialStepId::Start, TutorialSequenceId::Start);
    }
    subscriptions += core::Get<production::MissionEvents>().OnMissionStart.Subscribe([this] { PlayAnew(); });
    if (auto* remote = core::Find<services::RemoteConfigManager>()) {
        subscriptions += remote->OnFetchApplied.Subscribe([this] { EndSkipped(); });
    }
}

ui::CommandTableTab::Wait TutorialManager::WaitFor(TutorialStepId step) const
{
    const std::string share = foundation::NumberFormatter::ToPercentString(RocketBeforeNews);
    if (const int launches = FindStep(step).rockets - RocketsLaunched(); launches > 0) {
        std::string words = ui::LaunchesToGo(launches);
        if (IsDynamic(step)) {
            words =
                foundation::FormatText(foundation::Translate("Main/tab_waits_for_launches"), words, share);
        } else if (step > TutorialStepId::NewLeaderUnlocked) {
            words = foundation::FormatText(foundation::Translate("Main/tab_waits_for_meeting"), words);
        }
        return {std::to_string(launches), std::move(words)};
    }
    // The main steps come first, one after the other.
    if (InProgress(TutorialStepId::NewLeaderUnlocked)) {
        return {.words = foundation::Translate("Main/tab_waits_for_leader")};
    }
    if (!IsDynamic(step)) {
        return {.words = foundation::Translate("Main/tab_waits_for_floor")};
    }
    return {share, foundation::FormatText(foundation::Translate("Main/tab_waits_for_rocket"), share)};
}

core::DynamicSequenceStepModel* TutorialManager::RecordOf(TutorialStepId step) const
{
    const auto& records = model->dynamicSequence.steps;
    const auto found = std::ranges::find(records, step, &core::DynamicSequenceStepModel::stepId);
    return found == records.end() ? nullptr : found->get();
}

// What others ask

bool TutorialManager::InProgress(TutorialSequenceId sequence) const
{
    if (sequence == TutorialSequenceId::Main) {
        return !main->completed;
    }
    return std::ranges::any_of(DynamicSteps(), [this](const Step& step) { return !IsStepComplete(step.id); });
}

bool TutorialManager::InProgress(TutorialStepId step) const
{
    return WasStepTriggered(step) && !IsStepComplete(step);
}

bool TutorialManager::IsStepComplete(TutorialStepId step) const
{
    if (IsDynamic(step)) {
        const auto* record = RecordOf(step);
        return !record || record->completed;
    }
    return main->completed || static_cast<int>(step) <= main->lastCompletedStep;
}

bool TutorialManager::WasStepTriggered(TutorialStepId step) const
{
    if (IsStepComplete(step)) {
        return true;
    }
    const std::span<const Step> steps = StepsBeside(step);
    const auto known = std::ranges::find(steps, step, &Step::id);
    return (IsDynamic(step) || static_cast<int>(step) == main->CurrentStep()) && known != steps.end() &&
           RocketsLaunched() >= known->rockets;
}

bool TutorialManager::IsTeaching() const
{
    return companion && companion->IsTeaching();
}

bool TutorialManager::IsIntroduced(TutorialStepId step) const
{
    if (!IsDynamic(step) || !WasStepTriggered(step) || IsStepComplete(step)) {
        return WasStepTriggered(step);
    }
    // It waits for its moment in the mission; one mission later it has come anyway.
    const auto known = std::ranges::find(DynamicSteps(), step, &Step::id);
    return RecordOf(step)->substep > 0 || RocketsLaunched() > known->rockets;
}

// Playing

void TutorialManager::CallOrrin()
{
    if (!companion) {
        companion = engine::ui::Templates::Make("ui/guide/guide", &Owner()).Get<Companion>();
    }
}

void TutorialManager::PlayAnew()
{
    for (engine::RoutineHandle& routine : playing) {
        routine.Stop();
    }
    playing.clear();
    ArrangeHud();
    if (!InProgress(TutorialSequenceId::Main) && !InProgress(TutorialSequenceId::Dynamic)) {
        return;
    }
    CallOrrin();
    if (!main->completed) {
        playing.push_back(Start(PlayMain()));
    }
    for (const Step& step : DynamicSteps()) {
        core::DynamicSequenceStepModel& record = *RecordOf(step.id);
        if (!record.completed && RocketsLaunched() >= step.rockets) {
            playing.push_back(Start(PlayDynamic(step, record)));
        }
    }
}

void TutorialManager::EndSkipped()
{
    const auto isLeftOut = [this](const Step& step) { return InProgress(step.id) && IsSkipped(step.id); };
    if (companion &&
        (std::ranges::any_of(MainSteps(), isLeftOut) || std::ranges::any_of(DynamicSteps(), isLeftOut))) {
        PlayAnew(); // without it
    }
}

Routine TutorialManager::PlayMain()
{
    const std::span<const Step> steps = MainSteps();
    while (main->CurrentStep() < static_cast<int>(steps.size())) {
        const Step& step = steps[static_cast<std::size_t>(main->CurrentStep())];
        if (RocketsLaunched() < step.rockets) {
            for (const Step& next : steps.subspan(static_cast<std::size_t>(main->CurrentStep()))) {
                if (next.overChest && RocketsLaunched() == next.rockets - 1) {
                    playing.push_back(Start(Play(next, next.overChest, main->currentSubStep)));
                }
            }
            co_return; // the next mission begins here
        }
        co_await Play(step, step.play, main->currentSubStep);
        Advance();
    }
    EndMain();
}

Routine TutorialManager::PlayDynamic(const Step& step, core::DynamicSequenceStepModel& record)
{
    co_await Play(step, step.play, record.substep);
    record.completed = true;
    ArrangeHud();
    OnSequenceAdvance();
}

Routine TutorialManager::Play(const Step& step, Routine (*part)(Guide&), int& substep)
{
    co_await engine::NextFrame; // everything of the mission stands in its place
    if (IsSkipped(step.id)) {
        if (auto* map = core::Find<ui::UniverseMap>(); !IsDynamic(step.id) && map && map->IsOpen()) {
            map->Galaxy().EvaluateState(); // an earlier step may have shown it otherwise
        }
        co_return;
    }
    Guide guide(step, substep, *companion, *companion->Owner().Get<Pointer>());
    try {
        co_await part(guide);
    } catch (const std::exception& error) {
        // Better a word too few than a player who is held up for good.
        engine::Log::Error("[Tutorial] {} ends early: {}", foundation::EnumName(step.id), error.what());
    }
}

void TutorialManager::Advance()
{
    Analytics::TutorialStep(static_cast<TutorialStepId>(main->CurrentStep()), TutorialSequenceId::Main);
    ++main->lastCompletedStep;
    main->currentSubStep = 0;
    ArrangeHud();
    OnSequenceAdvance();
}

void TutorialManager::EndMain()
{
    main->completed = true;
    Analytics::TutorialMainSequenceEnd();
    ArrangeHud();
    OnSequenceAdvance();
    OnTutorialSequenceEnd(TutorialSequenceId::Main);
}

void TutorialManager::ArrangeHud()
{
    ui::PersistentUI* hud = ui::PersistentUI::Current();
    if (!hud) {
        return;
    }
    const auto* table = hud->Find<ui::CommandTableUI>();
    for (const auto& [tab, step] : Introductions) {
        (table->*tab)().SetLocked(!IsIntroduced(step));
        (table->*tab)().SetWait(WaitFor(step));
    }
    if (WasStepTriggered(TutorialStepId::FirstPlanetProgress)) {
        footer.End();
    } else if (!footer) {
        footer = hud->HideFooter();
    }
}

// Where the guide would have begun
void TutorialManager::LeaveFirstMap() const
{
    if (auto* map = core::Find<ui::UniverseMap>(); map && !WasStepTriggered(TutorialStepId::HireDeliverer)) {
        map->Close();
    }
}

void TutorialManager::Skip()
{
    LeaveFirstMap();
    for (const auto& record : model->dynamicSequence.steps) {
        record->completed = true;
    }
    main->lastCompletedStep = static_cast<int>(MainSteps().size()) - 1;
    main->completed = true;
    PlayAnew();
    OnSequenceAdvance();
    OnTutorialSequenceEnd(TutorialSequenceId::Main);
}

void TutorialManager::SkipTo(TutorialStepId step)
{
    if (core::DynamicSequenceStepModel* record = IsDynamic(step) ? RecordOf(step) : nullptr) {
        *record = core::DynamicSequenceStepModel(step, false);
    } else {
        if (step >= TutorialStepId::HireDeliverer) {
            LeaveFirstMap();
        }
        main->lastCompletedStep = std::min(static_cast<int>(step), static_cast<int>(MainSteps().size())) - 1;
        main->currentSubStep = 0;
        main->completed = false;
    }
    PlayAnew();
    OnSequenceAdvance();
}

void TutorialManager::Say(const std::string& term, bool inBubble)
{
    CallOrrin();
    playing.push_back(Start(SayAlone(term, inBubble)));
}

Routine TutorialManager::SayAlone(std::string term, bool inBubble)
{
    int substep = 0;
    const Step step{.id = TutorialStepId::Invalid, .rockets = 0, .play = nullptr};
    const Guide guide(step, substep, *companion, *companion->Owner().Get<Pointer>());
    co_await (inBubble ? guide.Remark({.term = std::move(term)}) : guide.SayHere(std::move(term)));
}

} // namespace tutorial
