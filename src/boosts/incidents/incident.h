#pragma once

#include "boosts/incidents/incident_settings.h"
#include "core/save/floor.h"

#include <memory>

namespace core {
class GameInfo;
}

namespace boosts {

/// Keeps one work area of a hangar from working until the player has tapped often enough. What his taps have
/// done fades while he rests.
class Incident {
public:
    /// Null where the hangar has no such work area at work.
    static std::shared_ptr<Incident> Make(const core::GameInfo& hangar, const IncidentKindSettings& settings,
                                          float score);
    ~Incident() { --floor->incidents; }
    Incident(const Incident&) = delete;
    Incident& operator=(const Incident&) = delete;

    IncidentKind Kind() const { return settings.eventId; }
    core::HangarId HangarId() const { return hangar; }
    /// The record of the work area that it blocks.
    const core::Floor& Floor() const { return *floor; }
    /// Why it broke out here.
    float Score() const { return score; }
    int Goal() const { return goal; }

    /// From 0 to 1.
    float Progress() const { return Done() / static_cast<float>(goal); }
    /// One tap. True when it was the last one needed.
    bool Help();
    int DrawRewardSeconds() const;

private:
    Incident(const core::GameInfo& where, std::shared_ptr<core::Floor> blocked,
             const IncidentKindSettings& kind, float itsScore);
    float Done() const;

    IncidentKindSettings settings; // its own copy: remote ones may change meanwhile
    core::HangarId hangar;
    std::shared_ptr<core::Floor> floor;
    float score;
    int goal;
    float done = 0; // at the last tap
    double lastTap = 0;
};

} // namespace boosts
