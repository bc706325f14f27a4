#include "core/save/game_session_model.h"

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

} // namespace core
