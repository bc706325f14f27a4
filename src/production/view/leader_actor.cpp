#include "production/view/leader_actor.h"

#include "core/by_type.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/ui/collider.h"
#include "production/leaders/leader.h"
#include "production/leaders/leader_manager.h"
#include "production/leaders/leader_trivia.h"
#include "production/mission/mission.h"

namespace production {

using engine::Object;

namespace {

constexpr float FadeSeconds = 0.2f;
constexpr double GreetingSeconds = 2.5;

} // namespace

std::string LeaderModel(std::string_view leaderId)
{
    return "leader_" + std::string(leaderId.substr(leaderId.size() - 2));
}

void SuperWorkerActor::Setup(Mission& itsMission)
{
    mission = itsMission;
    auto& collider = Owner().Add<engine::input::Collider>();
    collider.centre = {0, 1.1f, 0};
    collider.size = {1.6f, 2.4f, 1.2f};
    Object& body = Object::Create("Figure", &Owner());
    figure = body.Add<engine::ModelRenderer>();
    figure->shadow = 1;
    animator = body.Add<engine::Animator>();
    Owner().Add<LeaderTrivia>();
    subscriptions += itsMission.info->OnSuperWorkerChange.Subscribe([this] {
        EvaluateAvailability();
        ShowLeader();
    });
    subscriptions += core::Tutorial().OnSequenceAdvance.Subscribe([this] { EvaluateAvailability(); });
    if (auto* player = core::Find<economy::Player>()) {
        subscriptions += player->inventory.OnSuperWorkersObtained.Subscribe(
            [this](const economy::ItemReference&, int) { EvaluateAvailability(); });
    }
    ShowLeader();
    EvaluateAvailability();
}

void SuperWorkerActor::EvaluateAvailability()
{
    // An empty stand says nothing to somebody who has never met a leader.
    const SuperWorkerManager* leaders = core::Find<SuperWorkerManager>();
    Owner().SetActive(core::Tutorial().WasStepTriggered(core::TutorialStepId::NewLeaderUnlocked) &&
                      (!leaders || !leaders->AllSuperWorkers().empty()));
}

void SuperWorkerActor::ShowLeader()
{
    SuperWorker& leader = mission->info->SuperWorker();
    figure->SetModel(leader.IsDefault() ? "leader_stand" : LeaderModel(leader.Id()));
    Owner().Get<LeaderTrivia>()->SetEnabled(!leader.IsDefault());
    leaderEvents.Clear();
    greeting.Stop();
    if (leader.IsDefault()) {
        return;
    }
    leaderEvents += leader.BoostManager().OnBoostStart.Subscribe([this] { Greet("Boost"); });
    leaderEvents += leader.OnUpgrade.Subscribe([this] { Greet("Dance"); });
    if (Owner().IsActive()) {
        Greet("Greet");
    }
}

void SuperWorkerActor::Greet(const char* clip)
{
    greeting.Stop();
    greeting = Start([this, clip]() -> engine::Routine {
        animator->CrossFade(clip, FadeSeconds);
        co_await engine::Seconds{GreetingSeconds};
        animator->CrossFade("Idle", FadeSeconds);
    });
}

glm::vec3 SuperWorkerActor::DialogBoxPivot() const
{
    return Owner().WorldPosition() + glm::vec3(-0.4f, 2.6f, -0.5f);
}

glm::vec3 SuperWorkerActor::BoostPivot() const
{
    return Owner().WorldPosition() + glm::vec3(0, 2.9f, -0.5f);
}

} // namespace production
