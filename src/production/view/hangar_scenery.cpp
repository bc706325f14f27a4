#include "production/view/hangar_scenery.h"

#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/scene/object.h"
#include "foundation/number/mathp.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "production/mission/place.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_transport.h"
#include "production/view/elevator_cage.h"
#include "production/view/feedback_floor.h"
#include "production/view/income_texts.h"
#include "production/view/level_up_show.h"
#include "production/view/skill_glow.h"
#include "production/view/worker_look.h"

#include <fmt/format.h>

#include <algorithm>

namespace production {

using engine::Object;

namespace {

float Storey(int floor)
{
    return FloorHeight * static_cast<float>(floor);
}

constexpr double SpringSeconds = 0.6;
constexpr int RoomCount = 14; // that are furnished differently

void SetHeight(Object& object, float height)
{
    glm::vec3 at = object.Position();
    at.y = height;
    object.SetPosition(at);
}

} // namespace

void HangarScenery::Setup(Mission& itsMission)
{
    mission = itsMission;
    place = &Place::Of(itsMission.info->HangarId());
    const auto always = [] { return true; };
    const auto hasTower = [this] { return HasTower(); };
    const auto hasElevator = [this] { return !mission->elevator->IsLocked(); };
    const auto hasDeliverer = [this] { return !mission->deliverer->IsLocked(); };
    const int floors = static_cast<int>(itsMission.engineers.size());
    const engine::Ref<BaseWorkArea> deliverer(itsMission.deliverer.Get());
    const engine::Ref<BaseWorkArea> elevator(itsMission.elevator.Get());

    using enum engine::ModelRenderer::Trait;
    Put("ground", {0, Storey(-1), 0}, always).Get<engine::ModelRenderer>()->SetTrait("ground", Shadowless);
    auto& site = *Put(place->site, {0, Storey(-1), 0}, always).Get<engine::ModelRenderer>();
    site.SetTrait("Orb", Clear);
    site.SetTrait("Horizon", Clear);
    site.SetTrait("Pad", Shadowless); // seen from afar, or as the rocket rolls by
    if (site.GetModel().FindClip("Breeze")) {
        site.Owner().Add<engine::Animator>().Play("Breeze");
    }
    Put("pad", {RocketTransport::PadX, Storey(-1), 1}, always);
    Put("launch_desk", {RocketTransport::PadX + 7, Storey(-1), 3}, always);
    Put(
        "base", {0, Storey(-1), 0}, [=] { return hasTower() || hasDeliverer(); }, deliverer);
    AddEaves(
        -1, [=] { return hasTower() || hasDeliverer(); }, deliverer);
    Put("deliverer_bench", {0, Storey(-1), 0}, hasDeliverer, deliverer);
    Put("goods_store", {1.6f, Storey(-1), 1.55f}, hasDeliverer, deliverer);
    for (int floor = 0; floor < floors; ++floor) {
        // The first section comes with the tower, before anybody works there.
        const auto isOpen = [this, floor] {
            return floor == 0 ? HasTower() : !mission->engineers[floor]->IsLocked();
        };
        const engine::Ref<BaseWorkArea> area(itsMission.engineers[floor].Get());
        Put(fmt::format("section_{}", floor % 3 + 1), {0, Storey(floor), 0}, isOpen, area);
        const int room = (place->firstRoom - 1 + floor) % RoomCount + 1;
        Put(fmt::format("room_{:02}", room), {0, Storey(floor), 0}, isOpen, area);
        AddEaves(floor, isOpen, area);
    }
    for (int floor = -1; floor <= floors; ++floor) {
        Put("wall", {0, Storey(floor), 0},
            [this, floor] { return HasTower() ? floor >= OpenStoreys() : true; });
    }
    for (int floor = -1; floor < floors; ++floor) {
        Put(
            "shaft", {ShaftX, Storey(floor), 0},
            [this, floor] { return !mission->elevator->IsLocked() && floor < OpenStoreys(); }, elevator)
            .Get<engine::ModelRenderer>()
            ->SetTrait("shaft", Shadowless); // its braces would stain its back
    }
    for (int floor = -1; floor < 1; ++floor) {
        Put("shaft_frame", {ShaftX, Storey(floor), 0}, [=] { return !hasElevator(); });
    }
    top = Put("top", {}, hasTower);
    machine = Put("machine", {ShaftX, 0, 0}, hasElevator, elevator);
    AddRocketToCome(floors + 1);
    AddCraneDriver(Put(place->crane, {0, Storey(floors + 1), 0}, always));

    Owner().Add<IncomeTexts>().Setup(itsMission);
    Owner().Add<SkillGlow>().Setup(itsMission);
    itsMission.elevator->OnWorkerCreated.Always(
        [this](Worker& worker) { worker.Owner().Add<ElevatorCage>(*this); });
    for (BaseWorkArea* area : production::WorkAreasOf(itsMission)) {
        area->OnWorkerCreated.Always([](Worker& worker) { worker.Owner().Add<WorkerLook>(); });
        area->Owner().Add<LevelUpShow>(*area);
        area->OnMilestonesPassed.Always([this, area](int) { Celebrate(*area); });
        area->OnUnlock.Always([this, area] {
            Refresh(true);
            Celebrate(*area);
        });
    }
}

Object& HangarScenery::Put(const std::string& model, const glm::vec3& at, std::function<bool()> isSeen,
                           const engine::Ref<BaseWorkArea>& area)
{
    Object& object = Object::Create(model, &Owner(), false);
    object.SetPosition(at);
    object.Add<engine::ModelRenderer>(model, place->row);
    pieces.push_back({object, std::move(isSeen), area});
    return object;
}

void HangarScenery::AddEaves(int floor, std::function<bool()> isSeen, const engine::Ref<BaseWorkArea>& area)
{
    Object& eaves = Put(place->eaves, {0, Storey(floor), 0}, std::move(isSeen), area);
    eaves.Get<engine::ModelRenderer>()->SetTrait(place->eaves, engine::ModelRenderer::Trait::Shadowless);
}

// Until the rocket rolls in, light draws it where it will stand.
void HangarScenery::AddRocketToCome(int storeys)
{
    const auto isAwaited = [this] { return mission->engineers.front()->IsLocked(); };
    const auto put = [&](const std::string& part, float height) {
        Put(part, {RocketTransport::TowerX, height, 1}, isAwaited);
    };
    put("rocket_foot_plan", Storey(0) - Rocket::FootHeight);
    for (int storey = 0; storey < storeys; ++storey) {
        put("rocket_plan", Storey(storey));
    }
    put(place->rocketTip + "_plan", Storey(storeys));
}

// On the crane's deck, from where he sees everybody, and waves now and then.
void HangarScenery::AddCraneDriver(Object& deck)
{
    Object& driver = Object::Create("CraneDriver", &deck);
    driver.SetPosition({0.2f, 0, -0.6f});
    const std::string look = place->crew.empty() ? "deliverer" : place->crew + "_0_deliverer";
    driver.Add<engine::ModelRenderer>("worker", look).shadow = 1;
    Start([moves = engine::Ref(driver.Add<engine::Animator>())]() -> engine::Routine {
        co_await engine::NextFrame; // he is on the scene then
        while (moves) {
            moves->CrossFade("Idle3", 0.2f);
            co_await engine::Seconds{4.8};
            if (moves) {
                moves->CrossFade("Idle", 0.2f);
            }
            co_await engine::Seconds{5};
        }
    });
}

void HangarScenery::SetLight(const BaseWorkArea& area, const engine::Colour& light)
{
    for (const Piece& piece : pieces) {
        if (piece.area.Get() == &area) {
            piece.object->Get<engine::ModelRenderer>()->tint = light;
        }
    }
    for (const engine::Ref<Worker>& worker : area.Workers()) {
        worker->Owner().Visit([&light](const Object& part) {
            if (auto* model = part.Get<engine::ModelRenderer>()) {
                model->tint = light;
            }
            return true;
        });
    }
}

void HangarScenery::Celebrate(const BaseWorkArea& area)
{
    // While there is no tower yet, the whole site celebrates.
    const bool isAlone = area.Workstation() != core::Workstation::Deliverer &&
                         (mission->elevator->IsLocked() || mission->info->GetUnlockedFloorCount() == 0);
    Object& burst = Object::Create("Celebration", &Owner());
    burst.SetPosition(isAlone ? glm::vec3(0, Storey(1), -2) : area.Owner().Position() + glm::vec3(0, 1, -2));
    burst.Add<engine::ParticleEmitter>("unlock_burst");
    Start([spent = engine::Ref<Object>(burst)]() -> engine::Routine {
        co_await engine::Seconds{3};
        if (spent) {
            spent->Destroy();
        }
    });
}

void HangarScenery::Refresh(bool animated)
{
    for (const auto& engineers : mission->engineers) {
        if (!engineers->Owner().Get<FeedbackFloor>()) {
            engineers->Owner().Add<FeedbackFloor>();
        }
    }
    for (Object* riding : {top.Get(), machine.Get()}) {
        if (animated && riding->IsActiveSelf()) {
            Start(Ride(riding, MachineHeight()));
        } else {
            SetHeight(*riding, MachineHeight());
        }
    }
    for (const Piece& piece : pieces) {
        const bool show = piece.isSeen();
        if (animated && show != piece.object->IsActiveSelf()) {
            Start(show ? SpringUp(piece.object) : GiveWay(piece.object));
        }
        if (show || !animated) {
            piece.object->SetActive(show);
        }
    }
}

engine::Routine HangarScenery::SpringUp(engine::Ref<Object> object)
{
    co_await engine::During{SpringSeconds, [object](float progress) {
                                if (object) {
                                    const float height = foundation::Mathfx::Berp(0.0f, 1.0f, progress);
                                    object->SetScale({1, std::max(0.01f, height), 1});
                                }
                            }};
}

engine::Routine HangarScenery::Ride(engine::Ref<Object> object, float height)
{
    const float start = object->Position().y;
    co_await engine::During{SpringSeconds, [=](float progress) {
                                if (object) {
                                    SetHeight(*object, foundation::Mathfx::Berp(start, height, progress));
                                }
                            }};
}

engine::Routine HangarScenery::GiveWay(engine::Ref<Object> object)
{
    co_await engine::Seconds{SpringSeconds / 2};
    if (object) {
        object->SetActive(false);
    }
}

float HangarScenery::MachineHeight() const
{
    return Storey(OpenStoreys());
}

std::vector<ActorPlace> HangarScenery::Places(Pastime pastime, int floor) const
{
    const float height = pastime == Pastime::Drive   ? MachineHeight()
                         : pastime == Pastime::Float ? Storey(floor)
                                                     : Storey(-1);
    std::vector<ActorPlace> places = PlacesFor(pastime);
    for (ActorPlace& each : places) {
        each.at.y += height;
    }
    return places;
}

int HangarScenery::OpenStoreys() const
{
    return std::max(1, mission->info->GetUnlockedFloorCount());
}

bool HangarScenery::HasTower() const
{
    return !mission->elevator->IsLocked() || !mission->engineers.front()->IsLocked();
}

} // namespace production
