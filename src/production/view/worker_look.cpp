#include "production/view/worker_look.h"

#include "engine/animation/easing.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/render/particles.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "production/crews/base_work_area.h"
#include "production/crews/work_bench.h"
#include "production/leaders/leader.h"
#include "production/mission/mission.h"
#include "production/mission/place.h"
#include "production/view/skill_glow.h"

#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/matrix.hpp>

#include <array>
#include <cmath>
#include <utility>

namespace production {

using core::Workstation;
using engine::ModelRenderer;

namespace {

constexpr float SideTurn = 52;
// Units a second at which no foot slides.
constexpr float WalkSpeed = 1.2f / 0.8f;
constexpr float LoadedWalkSpeed = 1.0f / 0.9f;
constexpr float PanicSpeed = 2.6f;
constexpr float CrossFadeSeconds = 0.15f;

constexpr double HopSeconds = 0.36;
constexpr float HighestHop = 0.45f;

// By Workstation.
constexpr std::array Suffixes{"_engineer", "_elevator", "_deliverer"};
const glm::vec3 PlaceInCage{-0.2f, 0.12f, 0.25f};

// The same worker does things differently after each round, and so does the next one beside him.
const char* ClipFor(const Worker& worker, bool rides)
{
    constexpr std::array idle{"Idle", "Idle2", "Idle3"};
    constexpr std::array dance{"Dance", "Dance2"};
    const auto variant =
        static_cast<std::size_t>(worker.SlotIndex()) + static_cast<std::size_t>(worker.WorkTripCount());
    const Worker::Pose& pose = worker.CurrentPose();
    using enum Worker::Activity;
    switch (pose.activity) {
    case Walk:
        return rides ? idle[0] : pose.loaded ? "WalkLoaded" : "Walk";
    case Load:
        return "Load";
    case Work:
        return rides ? idle[0] : "Work";
    case Celebrate:
        return "Commemoration";
    case Dance:
        return dance[variant % dance.size()];
    case Float:
        return "Floating";
    case Panic:
        return "Panic";
    case Idle:
        break;
    }
    return idle[variant % idle.size()];
}

} // namespace

void WorkerLook::OnCreate()
{
    worker = Owner().Get<Worker>();
    const economy::WorkerInfo& info = worker->Info();
    const bool isLarge = info.bodyType == core::WorkerBodyType::Hulk;
    const auto kind = static_cast<std::size_t>(worker->WorkArea().Workstation());
    engine::Object& figure = engine::Object::Create("Body", &Owner());
    const Hangar& hangar = *worker->WorkArea().Mission().info;
    const std::string& local = Place::Of(hangar.HangarId()).crew;
    const bool isLocal = !local.empty() && hangar.SuperWorker().IsDefault();
    const std::string look = isLocal ? fmt::format("{}_{}", local, worker->SlotIndex() % 2) : info.id;
    body = figure.Add<ModelRenderer>(isLarge ? "worker_hulk" : "worker", look + Suffixes[kind]);
    body->shadow = 1;
    engine::Object& load = engine::Object::Create("Cargo", &Owner(), false);
    cargo = load.Add<ModelRenderer>("crate");
    animator = figure.Add<engine::Animator>();
    animator->Play("Idle");

    engine::Object& glitter = engine::Object::Create("Aura", &figure);
    glitter.SetPosition({0, 0.4f, 0.7f}); // behind the back: light over a face bleaches it
    aura = glitter.Add<engine::ParticleEmitter>("boost_aura", false);
    if (worker->WorkArea().Workstation() == Workstation::Deliverer) {
        engine::Object& ground = engine::Object::Create("Dust", &figure);
        ground.SetPosition({0, 0.2f, -0.7f});
        dust = ground.Add<engine::ParticleEmitter>("cargo_dust", false);
    }
    if (worker->WorkArea().Workstation() == Workstation::Platform) {
        engine::Object& bench = engine::Object::Create("Sparks", &figure);
        bench.SetPosition({0, 1, -0.85f});
        sparks = bench.Add<engine::ParticleEmitter>("work_sparks", false);
        stars = engine::Object::Create("Stars", &bench).Add<engine::ParticleEmitter>("work_complete", false);
    }
}

void WorkerLook::OnStart()
{
    turn = WantedTurn(worker->CurrentPose());
    Start([figure = engine::Ref<engine::Object>(body->Owner())]() -> engine::Routine {
        co_await engine::During{0.35, [&](float share) {
                                    if (figure) {
                                        figure->SetScale(engine::ease::OutBack(share));
                                    }
                                }};
    });
}

void WorkerLook::OnPresent()
{
    const Worker::Pose& pose = worker->CurrentPose();
    const bool rides = worker->WorkArea().Workstation() == Workstation::Elevator;
    const auto seconds = static_cast<float>(engine::World::Current().Time().Delta());

    turn += (WantedTurn(pose) - turn) * (1 - std::exp(-14 * seconds));
    body->Owner().SetAngles({0, turn, 0});
    body->Owner().SetPosition((rides ? PlaceInCage : glm::vec3(0)) + glm::vec3(0, HopHeight(), 0));

    using enum Worker::Activity;
    const bool walks = pose.activity == Walk && !rides;
    const bool flees = pose.activity == Panic && pose.speed > 0;
    animator->SetSpeed(walks   ? pose.speed / (pose.loaded ? LoadedWalkSpeed : WalkSpeed)
                       : flees ? pose.speed / PanicSpeed
                               : 1);
    animator->CrossFade(ClipFor(*worker, rides), CrossFadeSeconds);
    const bool works = pose.activity == Work && sparks;
    if (std::exchange(isWorking, works) != works) {
        works ? sparks->Play() : sparks->Stop();
    }
    if (stars && std::exchange(incomes, worker->LastIncome().count) != worker->LastIncome().count) {
        stars->Play();
    }
    if (dust && std::exchange(deliveries, worker->WorkTripCount()) != worker->WorkTripCount()) {
        dust->Play();
    }
    const bool boosted = worker->WorkArea().WorkAreaBoost().IsAnyActive();
    if (std::exchange(isBoosted, boosted) != boosted) {
        aura->effect.tints = SkillColours(worker->WorkArea().Mission().info->SuperWorker());
        boosted ? aura->Play() : aura->Stop();
    }
    Carry(walks && pose.loaded);
}

void WorkerLook::Hop()
{
    // One after the other, as people do.
    constexpr double wait = 0.05;
    if (const double now = engine::Now(); hopStart < 0 || now > hopStart + HopSeconds) {
        hopStart = now + wait * worker->SlotIndex();
    }
}

float WorkerLook::HopHeight() const
{
    const auto share = static_cast<float>((engine::Now() - hopStart) / HopSeconds);
    return hopStart < 0 || share < 0 || share > 1 ? 0 : HighestHop * 4 * share * (1 - share);
}

float WorkerLook::WantedTurn(const Worker::Pose& pose) const
{
    using enum Worker::Activity;
    const BaseWorkArea& area = worker->WorkArea();
    if (area.Workstation() == Workstation::Elevator) {
        return -20;
    }
    const bool moves = pose.speed > 0;
    if (!moves && pose.activity != Load && pose.activity != Work) {
        return 0;
    }
    const bool sourceIsRight =
        area.WorkBenchSource()->Owner().WorldPosition().x > area.WorkBenchSink()->Owner().WorldPosition().x;
    const bool right = moves ? pose.facesRight : pose.activity == Load ? sourceIsRight : !sourceIsRight;
    return right ? -SideTurn : SideTurn;
}

void WorkerLook::Carry(bool goods)
{
    if (goods && !cargo->Owner().IsActiveSelf()) {
        cargo->SetModel(worker->WorkArea().Mission().IsFuelPhase() ? "canister" : "crate");
    }
    cargo->Owner().SetActive(goods);
    if (goods) {
        cargo->Owner().SetWorldMatrix(body->NodeMatrix("Cargo"));
    }
}

} // namespace production
