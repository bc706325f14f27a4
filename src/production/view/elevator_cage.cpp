#include "production/view/elevator_cage.h"

#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/ui/bar.h"
#include "engine/ui/templates.h"
#include "production/crews/base_work_area.h"
#include "production/crews/elevator_worker.h"
#include "production/mission/mission.h"
#include "production/mission/place.h"
#include "production/view/feedback_floor.h"
#include "production/view/hangar_scenery.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace production {

namespace {

constexpr int CargoPieces = 4;
constexpr float RopeStart = 3.1f;
constexpr glm::vec3 SignPlace{0, 2.87f, -1};

} // namespace

ElevatorCage::ElevatorCage(HangarScenery& around) : scenery(around) {}

void ElevatorCage::OnCreate()
{
    worker = Owner().Get<ElevatorWorker>();
    const std::string& row = Place::Of(worker->WorkArea().Mission().info->HangarId()).row;
    cage = engine::Object::Create("Cage", &Owner()).Add<engine::ModelRenderer>("cage", row);
    cage->SetTrait("Cage", engine::ModelRenderer::Trait::Shadowless); // its roof would darken who rides in it
    engine::Object& line = engine::Object::Create("Rope", &Owner());
    line.SetPosition({0, RopeStart, 0});
    line.Add<engine::ModelRenderer>("rope", row).SetTrait("rope", engine::ModelRenderer::Trait::Shadowless);
    rope = line;
    engine::Object& sign = engine::ui::Templates::Make("hangar/cage_sign", &Owner());
    sign.SetPosition(SignPlace);
    load = sign.Find<engine::ui::Text>();
    progress = sign.Find<engine::ui::Bar>();
}

void ElevatorCage::OnPresent()
{
    const float length = scenery->MachineHeight() - Owner().WorldPosition().y - RopeStart;
    rope->SetScale({1, std::max(0.01f, length), 1});
    ShowProgress();

    if (shown == worker->CurrentLoad()) {
        return;
    }
    shown = worker->CurrentLoad();
    ShowLoad(*load, shown);
    const float share = (worker->CurrentLoad() / worker->LoadCapacity()).ToSingle();
    const int pieces = static_cast<int>(std::ceil(std::clamp(share, 0.0f, 1.0f) * CargoPieces));
    const bool isFuel = worker->WorkArea().Mission().IsFuelPhase();
    for (int i = 1; i <= CargoPieces; ++i) {
        cage->ShowNode(fmt::format("Box{}", i), !isFuel && i <= pieces);
        cage->ShowNode(fmt::format("Barrel{}", i), isFuel && i <= pieces);
    }
}

void ElevatorCage::ShowProgress() const
{
    const Worker::Pose& pose = worker->CurrentPose();
    const bool isBusy = pose.activity == Worker::Activity::Load || pose.activity == Worker::Activity::Work;
    progress->Owner().SetActive(isBusy);
    if (isBusy) {
        progress->SetValue(pose.progress, true);
    }
}

} // namespace production
