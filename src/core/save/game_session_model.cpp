#include "core/save/game_session_model.h"

#include "core/save/hangar_rules.h"
#include "engine/base/log.h"

#include <algorithm>
#include <stdexcept>

namespace core {

void ArtifactResourceProgressModelCollection::Initialize()
{
    for (int i = 0; i < ArtifactResourceCount; ++i) {
        const auto id = static_cast<ArtifactResource>(i);
        if (std::ranges::none_of(resources, [id](const auto& resource) { return resource->id == id; })) {
            resources.push_back(
                std::make_shared<ArtifactResourceProgressModel>(ArtifactResourceProgressModel{id, 0}));
        }
    }
}

ArtifactResourceProgressModel& ArtifactResourceProgressModelCollection::GetById(ArtifactResource id) const
{
    const auto found =
        std::ranges::find_if(resources, [id](const auto& resource) { return resource->id == id; });
    if (found == resources.end()) {
        throw std::out_of_range("there is no such artifact resource");
    }
    return **found;
}

void ArtifactResourceProgressModelCollection::Mend()
{
    resources.HideStrangers([](const auto& resource) {
        const int id = static_cast<int>(resource->id);
        return id >= 0 && id < ArtifactResourceCount;
    });
}

void GameSessionModel::Mend()
{
    availableHangars.HideStrangers([](HangarId hangar) { return Rules().exists(hangar); });
    std::vector<HangarId> owned;
    for (const HangarId hangar : availableHangars) {
        if (std::ranges::find(owned, hangar) == owned.end()) {
            owned.push_back(hangar);
        }
    }
    if (std::ranges::find(owned, HangarId::FirstHangar) == owned.end()) {
        engine::Log::Warning("[Save] The first hangar isn't among the player's, and comes back");
        owned.insert(owned.begin(), HangarId::FirstHangar);
    }
    availableHangars.assign(owned.begin(), owned.end());
    if (std::ranges::find(owned, currentHangar) == owned.end()) {
        currentHangar = HangarId::FirstHangar;
    }
}

} // namespace core
