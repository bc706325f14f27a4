#include "production/rocket/rocket_manager.h"

#include "core/save/hangar_models.h"
#include "economy/game_context.h"
#include "engine/render/particles.h"
#include "engine/scene/object.h"
#include "production/mission/objective_manager.h"
#include "production/mission/place.h"
#include "production/rocket/rocket.h"

#include <algorithm>
#include <array>

namespace production {

using enum core::ObjectiveStateEnum;
using enum core::RocketBuildObjectiveStateEnum;

std::string PayloadPicture(core::HangarId hangar, core::ArtifactResource resource)
{
    const economy::SeasonLook* season = hangar.IsSeasonal() ? economy::Context().seasonLook() : nullptr;
    const auto number = static_cast<std::size_t>(hangar.hangar);
    if (season && number < season->payloads.size()) {
        return season->payloads[number];
    }
    constexpr std::array resources{"water", "rocks", "metal", "tools", "stardust", "alien_part"};
    return resources[static_cast<std::size_t>(resource)];
}

void RocketManager::Setup(production::ObjectiveManager& mission, int storeys, core::ArtifactResource payload)
{
    objectives = &mission;
    content = PayloadPicture(mission.GameInfo().HangarId(), payload);
    rocket = Owner().Add<production::Rocket>();
    rocket->Setup(storeys, Place::Of(mission.GameInfo().HangarId()));

    const auto add = [this](const char* effect, float height) {
        engine::Object& source = engine::Object::Create(effect, &Owner());
        source.SetPosition({0, height, -1.6f});
        return &source.Add<engine::ParticleEmitter>(effect, false);
    };
    puff = add("rocket_puff", 0);
    vapour = add("fuel_vapour", 1);
    rocket->OnNewStep.Always([this] { PlayPuff(); });

    core::RocketSave& save = mission.GameInfo().RocketSave();
    if (save.level != storeys) {
        save.level = storeys;
        save.rocketPartGroups.assign(static_cast<std::size_t>(storeys) + 1, {});
    }

    subscriptions += mission.OnUpdateProgress.Subscribe(
        [this](const foundation::Number&, const foundation::Number&) { EvaluateConstruction(true); });
    subscriptions += mission.OnObjectiveStart.Subscribe([this](core::ObjectiveStateEnum) {
        EvaluateConstruction(true);
        EvaluatePayload();
    });
    subscriptions += mission.OnSubObjectiveStart.Subscribe(
        [this](core::RocketBuildObjectiveStateEnum) { EvaluatePayload(); });
    EvaluateConstruction(false);
    EvaluatePayload();
}

void RocketManager::EvaluateConstruction(bool inProgress)
{
    rocket->SetProgressRatio(objectives->HullShare(), inProgress);
    if (objectives->IsFuelPhase() && !vapour->IsEmitting()) {
        vapour->Play();
    }
}

// Where the newest part is.
void RocketManager::PlayPuff()
{
    const float share = static_cast<float>(rocket->CurrentStep()) / (production::Rocket::StepCount - 1);
    glm::vec3 place = puff->Owner().Position();
    place.y = std::max(2.0f, share * rocket->Height() - 2);
    puff->Owner().SetPosition(place);
    puff->Play();
}

void RocketManager::StopFuelParticles()
{
    vapour->Stop();
}

void RocketManager::EvaluatePayload()
{
    using enum production::Rocket::Payload;
    const bool isBuilding = objectives->IsIn(RocketBuildObjectiveState);
    rocket->SetPayload(!isBuilding                                    ? Covered
                       : objectives->IsIn(PayloadBuildObjectiveState) ? UnderConstruction
                                                                      : Loaded,
                       content);
}

} // namespace production
