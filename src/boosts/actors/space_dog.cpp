#include "boosts/actors/space_dog.h"

#include "boosts/actors/instant_boost_manager.h"
#include "boosts/analytics.h"
#include "core/by_type.h"
#include "economy/remote_settings.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/collider.h"
#include "foundation/random/random_provider.h"
#include "production/mission/mission.h"
#include "production/research/research_center.h"
#include "production/view/hangar_scenery.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <array>
#include <cmath>

namespace boosts {

namespace {

constexpr float WalkSpeed = 2.2f;
constexpr float RunSpeed = 4.5f;

// What he does while he waits, each for some seconds. Now and then he chases his tail.
struct Habit {
    std::string_view clip;
    double seconds;
};
constexpr std::array Habits{Habit{"Wag", 3},   Habit{"Sit", 2},    Habit{"Bark", 1.2},
                            Habit{"Wag", 2.5}, Habit{"Idle", 1.5}, Habit{"CircleWalk", 2}};

constexpr float Size = 1.35f;  // of the model: he must be found among the crews
constexpr float SideTurn = 62; // degrees; he looks at the viewer by himself

} // namespace

SpaceDog& SpaceDog::Make(double visitSeconds)
{
    const production::HangarScenery& scenery = *core::Get<production::Mission>().scenery;
    engine::Object& body = engine::Object::Create("SpaceDog", &scenery.Owner(), false);
    body.SetScale(Size);
    auto& renderer = body.Add<engine::ModelRenderer>("dog");
    renderer.shadow = 1.6f;
    auto& dog = body.Add<SpaceDog>();
    dog.animator = body.Add<engine::Animator>();
    auto& touch = body.Add<engine::input::Collider>();
    touch.centre = {0, 0.8f, 0};
    touch.size = {2.2f, 2, 1.6f};

    const auto places = scenery.Places(production::Pastime::Rest);
    dog.place = places[foundation::RandomProvider::Instance().Range(0, static_cast<int>(places.size()))];
    dog.entrance = dog.OutOfPicture(dog.place.at, dog.place.fromLeft);
    body.SetPosition(dog.entrance);
    body.SetActive(true);
    dog.Live(dog.Visit(visitSeconds));
    dog.turn = dog.wantedTurn;
    return dog;
}

engine::Routine SpaceDog::Visit(double seconds)
{
    const double leaves = engine::Now() + seconds - glm::distance(place.at, entrance) / WalkSpeed;
    co_await GoTo(place.at, true);
    Show("Sniff");
    co_await engine::Seconds{1.8};
    for (std::size_t next = 0; engine::Now() < leaves; ++next) {
        const Habit& habit = Habits[next % Habits.size()];
        Show(habit.clip);
        co_await engine::Seconds{std::min(habit.seconds, leaves - engine::Now())};
    }
    co_await GoTo(entrance, false);
}

engine::Routine SpaceDog::GoTo(glm::vec3 to, bool runs)
{
    wantedTurn = to.x < Owner().Position().x ? SideTurn : -SideTurn;
    Show(runs ? "Run" : "Walk");
    co_await MoveTo(to, glm::distance(Owner().Position(), to) / (runs ? RunSpeed : WalkSpeed));
    wantedTurn = 0;
}

void SpaceDog::OnPointerClick()
{
    Live(Rejoice());
}

engine::Routine SpaceDog::Rejoice()
{
    wantedTurn = 0;
    Show("Happy");
    co_await engine::Seconds{1.5};
    Show("Wag");
}

engine::Routine SpaceDog::GoAway()
{
    if (claimed) {
        Show("Happy");
        co_await engine::Seconds{1};
    }
    co_await GoTo(entrance, claimed);
}

void SpaceDog::Report(bool wasMet)
{
    Analytics::InstantBoost(wasMet, claimed, economy::RemoteSettings::InstantBoost::RewardMultiplier.Value(),
                            production::GlobalBonus(core::ResearchId::DogTreats));
}

void SpaceDog::Show(std::string_view clip)
{
    animator->CrossFade(clip, 0.18f);
}

void SpaceDog::OnPresent()
{
    constexpr float turnsPerSecond = 11;
    const auto seconds = static_cast<float>(engine::World::Current().Time().Delta());
    turn += (wantedTurn - turn) * (1 - std::exp(-turnsPerSecond * seconds));
    Owner().SetAngles({0, turn, 0});
}

} // namespace boosts
