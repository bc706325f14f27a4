#include "progression/artifacts/artifact_objective_manager.h"

#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"
#include "economy/player/reward.h"
#include "progression/analytics.h"

#include <algorithm>

namespace progression {

using core::ArtifactResource;
using economy::CurrencyEarnSource;
using economy::Player;

ArtifactObjectiveManager::ArtifactObjectiveManager(core::ArtifactResourceProgressModelCollection& saved)
    : progress(saved)
{
    for (int i = 0; i < core::ArtifactResourceCount; ++i) {
        subscriptions += Player::Current()
                             .artifactResourcesWallets.GetWallet(static_cast<ArtifactResource>(i))
                             .OnChange.Subscribe([this](int) { OnChange(); });
    }
}

int ArtifactObjectiveManager::CurrentProgress(ArtifactResource id) const
{
    const int total = Player::Current().artifactResourcesWallets.GetWallet(id).Current();
    return ArtifactObjectivesDatabase::Instance().GetById(id).GetCurrentProgress(
        total, GetProgressByResourceId(id).upgradeCount);
}

const ArtifactResourceGoal& ArtifactObjectiveManager::CurrentGoal(ArtifactResource id) const
{
    return ArtifactObjectivesDatabase::Instance().GetById(id).GetByLevel(
        GetProgressByResourceId(id).upgradeCount);
}

bool ArtifactObjectiveManager::CanUpgradeAny() const
{
    return std::ranges::any_of(progress.resources,
                               [this](const auto& resource) { return CanUpgrade(resource->id); });
}

void ArtifactObjectiveManager::UpgradeResource(ArtifactResource id)
{
    if (!CanUpgrade(id)) {
        return;
    }
    const ArtifactResourceGoal& goal = CurrentGoal(id);
    const int claimed = GetProgressByResourceId(id).upgradeCount;
    progress.UpgradeResource(id, 1);
    const economy::Reward reward(goal.reward);
    reward.Apply(CurrencyEarnSource::Artifact, true, true);
    Analytics::ArtifactResourceClaimed(id, reward.Id(), reward.Amount(), claimed);
    OnArtifactResourceUpgraded(id);
    OnChange();
}

const std::map<ArtifactResource, std::vector<core::HangarId>>&
ArtifactObjectiveManager::ResourcesByPlanet() const
{
    if (resourcesByPlanet.empty()) {
        const auto& balance = economy::BalanceOf(core::HangarId::FirstHangar);
        for (const auto& hangar : balance.GetAllHangarsBalance()) {
            resourcesByPlanet[hangar.generatedResource].push_back(hangar.hangarId);
        }
    }
    return resourcesByPlanet;
}

bool ArtifactObjectiveManager::IsResourceUnlocked(ArtifactResource id) const
{
    const auto hangars = ResourcesByPlanet().find(id);
    return hangars != ResourcesByPlanet().end() &&
           std::ranges::any_of(hangars->second, [](core::HangarId hangar) {
               return core::GameSession::Current()->Hangar(hangar) != nullptr;
           });
}

} // namespace progression
