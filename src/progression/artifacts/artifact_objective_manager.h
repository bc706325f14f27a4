#pragma once

#include "core/save/game_session_model.h"
#include "core/types/hangar_id.h"
#include "engine/base/event.h"
#include "progression/artifacts/artifact_objectives.h"

#include <map>
#include <vector>

namespace progression {

/// The resources that rockets bring back, and what the player gets for them.
class ArtifactObjectiveManager {
public:
    explicit ArtifactObjectiveManager(core::ArtifactResourceProgressModelCollection& saved);

    /// Of any progress, by what came or by a claimed goal.
    engine::Event<> OnChange;
    engine::Event<core::ArtifactResource> OnArtifactResourceUpgraded;

    const core::ArtifactResourceProgressModelCollection& AllArtifactResourceProgress() const
    {
        return progress;
    }
    core::ArtifactResourceProgressModel& GetProgressByResourceId(core::ArtifactResource id) const
    {
        return progress.GetById(id);
    }
    /// Towards the next goal.
    int CurrentProgress(core::ArtifactResource id) const;
    const ArtifactResourceGoal& CurrentGoal(core::ArtifactResource id) const;

    bool CanUpgrade(core::ArtifactResource id) const
    {
        return CurrentProgress(id) >= CurrentGoal(id).goalValue;
    }
    bool CanUpgradeAny() const;
    /// Claims the goal's reward. The resource itself stays with the player.
    void UpgradeResource(core::ArtifactResource id);

    const std::map<core::ArtifactResource, std::vector<core::HangarId>>& ResourcesByPlanet() const;
    bool IsResourceUnlocked(core::ArtifactResource id) const;

private:
    core::ArtifactResourceProgressModelCollection& progress;
    mutable std::map<core::ArtifactResource, std::vector<core::HangarId>> resourcesByPlanet;
    engine::Subscriptions subscriptions;
};

} // namespace progression
