#include "boosts/incidents/incident_manager.h"

#include "boosts/analytics.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"
#include "foundation/data/enum.h"
#include "foundation/random/random_provider.h"
#include "production/leaders/leader.h"
#include "production/mission/hangar.h"
#include "services/play_statistics.h"

#include <algorithm>
#include <cmath>

namespace boosts {

using core::GameInfo;
using core::HangarId;

namespace {

bool IsFeatureAvailable()
{
    return core::Tutorial().IsStepComplete(core::TutorialStepId::FirstDynamicEvent);
}

// A clock that was set back counts as no time at all.
double SecondsSince(engine::DateTime moment)
{
    return std::max(0.0, (engine::UtcNow() - moment).TotalSeconds());
}

float ScoreOf(const GameInfo& hangar, const IncidentSettings& settings)
{
    float score = production::Hangar::Of(hangar).SuperWorker().IsDefault() ? settings.noLeaderScore : 0;
    if (hangar.ProductionBottlenecked()) {
        score += settings.bottleneckedScore;
    }
    const double idle =
        SecondsSince(hangar.LastVisitedDateUtc()) * static_cast<double>(settings.idleSecondsScore);
    return score + static_cast<float>(std::trunc(idle));
}

} // namespace

IncidentManager::IncidentManager(foundation::CoroutineRunner& runner)
{
    subscriptions += core::GameSession::Current()->OnGameSessionInitialized.Subscribe([this, &runner] {
        CatchUp();
        timer = runner.Start(WatchOver());
    });
}

std::shared_ptr<const Incident> IncidentManager::Find(HangarId hangar) const
{
    const auto found = active.find(hangar);
    return found == active.end() ? nullptr : found->second;
}

std::vector<GameInfo*> IncidentManager::Eligible() const
{
    core::GameSession& session = *core::GameSession::Current();
    const core::HangarSession* onScreen = session.ActiveHangar();
    std::vector<GameInfo*> eligible;
    for (const HangarId id : session.Model().availableHangars) {
        GameInfo* hangar = session.Hangar(id);
        if (hangar && !(onScreen && onScreen->Info().HangarId() == id) && !active.contains(id) &&
            !hangar->Deliverer()->locked && !hangar->Elevator()->locked &&
            hangar->GetUnlockedFloorCount() > 0) {
            eligible.push_back(hangar);
        }
    }
    return eligible;
}

std::size_t IncidentManager::MaximumCount() const
{
    const auto elsewhere =
        static_cast<int>(core::GameSession::Current()->Model().availableHangars.size()) - 1;
    return static_cast<std::size_t>(
        std::max(0, std::min(elsewhere, IncidentSettings::Current().maxSimultaneousEvents)));
}

void IncidentManager::CatchUp()
{
    const int secondsPerIncident = IncidentSettings::Current().offlineTimer;
    if (!IsFeatureAvailable() || secondsPerIncident <= 0) {
        return;
    }
    const double away = SecondsSince(core::Get<services::PlayStatistics>().lastTimePlayedUtc);
    for (double due = std::floor(away / secondsPerIncident); due >= 1 && active.size() < MaximumCount();
         --due) {
        const std::vector<GameInfo*> eligible = Eligible();
        if (eligible.empty()) {
            return;
        }
        BreakOut(
            *eligible[foundation::RandomProvider::Instance().Range(0, static_cast<int>(eligible.size()))],
            nullptr, 0);
    }
}

engine::Routine IncidentManager::WatchOver()
{
    for (;;) {
        const IncidentSettings& settings = IncidentSettings::Current();
        const int shortest = std::max(1, settings.newEventTimerMin);
        const int pause = foundation::RandomProvider::Instance().Range(
            shortest, std::max(shortest + 1, settings.newEventTimerMax));
        co_await engine::Seconds{static_cast<double>(pause)};
        Evaluate();
    }
}

void IncidentManager::Evaluate()
{
    if (!IsFeatureAvailable() || active.size() >= MaximumCount()) {
        return;
    }
    const IncidentSettings& settings = IncidentSettings::Current();
    const GameInfo* worst = nullptr;
    float highest = 0;
    for (const GameInfo* hangar : Eligible()) {
        const float score = ScoreOf(*hangar, settings);
        if (score >= settings.eventScoreThreshold && (!worst || score > highest)) {
            worst = hangar;
            highest = score;
        }
    }
    if (worst) {
        BreakOut(*worst, nullptr, highest);
    }
}

// Without a kind chance chooses one.
void IncidentManager::BreakOut(const GameInfo& hangar, const IncidentKindSettings* kind, float score)
{
    if (!kind) {
        kind = IncidentSettings::Current().Draw(core::GameSession::Current()->HighestHangar());
    }
    const std::shared_ptr<Incident> incident = kind ? Incident::Make(hangar, *kind, score) : nullptr;
    if (!incident) {
        engine::Log::Warning("No incident can break out at {}", hangar.HangarId().ToString());
        return;
    }
    if (active.emplace(hangar.HangarId(), incident).second) {
        OnBreakOut(*incident);
        Analytics::DynamicEventTriggered(foundation::EnumName(incident->Kind()), incident->HangarId(), score);
    }
}

bool IncidentManager::BreakOut(GameInfo& hangar, IncidentKind kind)
{
    const IncidentKindSettings* settings = IncidentSettings::Current().Find(kind);
    if (!settings || active.contains(hangar.HangarId())) {
        return false;
    }
    BreakOut(hangar, settings, 0);
    return active.contains(hangar.HangarId());
}

void IncidentManager::BreakOutEverywhere()
{
    for (const GameInfo* hangar : Eligible()) {
        BreakOut(*hangar, nullptr, 0);
    }
}

void IncidentManager::StartFirstFire()
{
    std::vector<GameInfo*> eligible = Eligible();
    if (eligible.empty()) {
        if (const GameInfo* second = core::GameSession::Current()->Hangar(HangarId::SecondHangar)) {
            second->Deliverer()->locked = second->Elevator()->locked = false;
            for (int floor = 0; floor < second->FloorCount() - 1; ++floor) {
                second->Floors()[static_cast<std::size_t>(floor)]->locked = false;
            }
        }
        eligible = Eligible();
    }
    if (eligible.empty()) {
        engine::Log::Error("There is no hangar for the first fire");
        return;
    }
    BreakOut(*eligible[foundation::RandomProvider::Instance().Range(0, static_cast<int>(eligible.size()))],
             IncidentKind::Fire);
}

void IncidentManager::Help(HangarId hangar)
{
    const auto found = active.find(hangar);
    if (found == active.end() || !found->second->Help()) {
        return;
    }
    const std::shared_ptr<Incident> settled = found->second;
    active.erase(found);
    const int seconds = settled->DrawRewardSeconds();
    const economy::Currency prize = economy::Currency(seconds, core::CurrencyType::Soft).AsPrize();
    prize.EarnSilent(economy::CurrencyEarnSource::DynamicEvent);
    OnSettled(*settled, prize);
    Analytics::DynamicEventCompleted(foundation::EnumName(settled->Kind()), hangar, settled->Score(),
                                     seconds);
}

} // namespace boosts
