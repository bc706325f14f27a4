#include "boosts/incidents/incident.h"

#include "core/game_info.h"
#include "engine/scene/now.h"
#include "foundation/random/random_provider.h"

#include <algorithm>

namespace boosts {

namespace {

foundation::RandomProvider& Random()
{
    return foundation::RandomProvider::Instance();
}

std::shared_ptr<core::Floor> FindWorkArea(const core::GameInfo& hangar, IncidentKind kind)
{
    if (kind == IncidentKind::Party) {
        return hangar.Deliverer();
    }
    if (kind == IncidentKind::BrokenElevator) {
        return hangar.Elevator();
    }
    std::vector<std::shared_ptr<core::Floor>> open;
    std::ranges::copy_if(hangar.Floors(), std::back_inserter(open),
                         [](const auto& floor) { return !floor->locked; });
    return open.empty() ? nullptr : open[Random().Range(0, static_cast<int>(open.size()))];
}

} // namespace

std::shared_ptr<Incident> Incident::Make(const core::GameInfo& hangar, const IncidentKindSettings& settings,
                                         float score)
{
    std::shared_ptr<core::Floor> floor = FindWorkArea(hangar, settings.eventId);
    if (!floor || floor->locked) {
        return nullptr;
    }
    return std::shared_ptr<Incident>(new Incident(hangar, std::move(floor), settings, score));
}

Incident::Incident(const core::GameInfo& where, std::shared_ptr<core::Floor> blocked,
                   const IncidentKindSettings& kind, float itsScore)
    : settings(kind),
      hangar(where.HangarId()),
      floor(std::move(blocked)),
      score(itsScore),
      goal(Random().Range(kind.goalMin, kind.goalMax + 1))
{
    ++floor->incidents;
}

float Incident::Done() const
{
    const auto rest = static_cast<float>(std::max(0.0, engine::RealNow() - lastTap));
    return std::clamp(done - rest * settings.progressDecay, 0.0f, static_cast<float>(goal));
}

bool Incident::Help()
{
    done = Done() + 1;
    lastTap = engine::RealNow();
    return done >= static_cast<float>(goal);
}

int Incident::DrawRewardSeconds() const
{
    return Random().Range(settings.minReward, settings.maxReward + 1);
}

} // namespace boosts
