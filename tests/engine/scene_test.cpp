#include "engine/scene/now.h"
#include "engine/scene/scene_load.h"
#include "engine/scene/world.h"
#include "expected_errors.h"

#include <doctest/doctest.h>

#include <stdexcept>
#include <string>
#include <thread>

using namespace engine;

namespace {

std::string trace;

struct Noisy : Component {
    void OnCreate() override { trace += "c"; }
    void OnEnable() override { trace += "e"; }
    void OnStart() override { trace += "s"; }
    void OnUpdate() override { trace += "u"; }
    void OnDisable() override { trace += "d"; }
    void OnDestroy() override { trace += "x"; }
};

struct Quiet : Component {};

} // namespace

TEST_CASE("Hooks run in order, at the first activation, and the end comes with the frame")
{
    World world;
    trace.clear();
    Object& parent = Object::Create("Parent", nullptr, false);
    Object& child = Object::Create("Child", &parent);
    const Ref<Noisy> first = &parent.Add<Noisy>();
    child.Add<Noisy>();
    CHECK(trace.empty());
    CHECK(child.IsActiveSelf());
    CHECK_FALSE(child.IsActive());
    parent.SetActive(true);
    CHECK(trace == "ccee");
    world.Step(0.1);
    CHECK(trace == "cceessuu");
    child.SetActive(false);
    child.SetActive(true);
    CHECK(trace == "cceessuude");
    trace.clear();
    parent.Destroy();
    CHECK(first);
    world.Step(0.1);
    CHECK(trace == "uuddxx");
    CHECK_FALSE(first);
}

TEST_CASE("A component may destroy its own object in any hook")
{
    struct Brief : Component {
        void OnCreate() override { Owner().Destroy(); }
    };
    World world;
    const Ref<Object> object = &Object::Create("Brief");
    object->Add<Brief>();
    CHECK(object);
    world.Step(0.1);
    CHECK_FALSE(object);
}

TEST_CASE("Work on another thread has the system's clock, not one that moves meanwhile")
{
    World world;
    world.Time().Simulate(DateTime(1999, 1, 1));
    int year = 0;
    std::thread([&] { year = UtcNow().Year(); }).join();
    CHECK(year > 2020);
}

TEST_CASE("Parts are found in hierarchy order, hidden ones on request")
{
    World world;
    Object& root = Object::Create("Root");
    Object& hidden = Object::Create("Hidden", &root, false);
    Object& deep = Object::Create("Deep", &Object::Create("Shown", &root));
    auto& hiddenPart = hidden.Add<Quiet>();
    auto& deepPart = deep.Add<Quiet>();
    CHECK(root.Find<Quiet>() == &hiddenPart);
    CHECK(root.Find<Quiet>(false) == &deepPart);
    CHECK(root.FindAll<Quiet>().size() == 2);
    CHECK(root.Child("Shown/Deep") == &deep);
    CHECK(root.Child("Hidden/Deep") == nullptr);
    CHECK(deep.FindAbove<Quiet>() == &deepPart);
}

TEST_CASE("Objects keep their place when they change their parent, mirrored ones too")
{
    World world;
    Object& left = Object::Create("Left");
    left.SetPosition({-3, 1, 0});
    left.SetScale({-2, 2, 2});
    Object& right = Object::Create("Right");
    right.SetPosition({5, 0, 0});
    right.SetAngles({0, 90, 0});
    Object& moving = Object::Create("Moving", &left);
    moving.SetPosition({1, 1, 1});
    const glm::vec3 before = moving.WorldPosition();
    CHECK(before == glm::vec3(-5, 3, 2));
    moving.SetParent(&right, true);
    CHECK(glm::distance(moving.WorldPosition(), before) < 1e-4f);
    CHECK(glm::determinant(glm::mat3(moving.WorldMatrix())) < 0);
    right.SetPosition({6, 0, 0});
    CHECK(glm::distance(moving.WorldPosition(), before + glm::vec3(1, 0, 0)) < 1e-4f);
}

TEST_CASE("Event handlers may do whatever they like while the event is raised")
{
    auto event = std::make_unique<Event<int>>();
    std::string heard;
    Subscriptions all;
    Subscription second;
    all += event->Subscribe([&](int) {
        heard += "a";
        second.End();
        all += event->Subscribe([&](int) { heard += "n"; });
    });
    second = event->Subscribe([&](int) { heard += "b"; });
    all += event->Subscribe([&](int value) {
        heard += "c";
        if (value == 2) {
            event.reset();
        }
    });
    all += event->Subscribe([&](int) { heard += "d"; });
    event->Raise(1);
    CHECK(heard == "acd");
    heard.clear();
    event->Raise(2);
    CHECK(heard == "ac");
}

TEST_CASE("A scene is prepared step by step, waits to be let in and replaces the others")
{
    const ExpectedErrors errors{"There is no scene \"Nowhere\"", "[Scene] Test: expected by a test"};
    World world;
    int prepared = 0;
    SceneLoad::Define("Test", {{[&] { ++prepared; }, [] { throw std::runtime_error("expected by a test"); }},
                               [](Object& scene) { Object::Create("Inside", &scene).Add<Noisy>(); }});
    const Ref<Object> old = &Object::Create("Old");
    const Ref<Object> kept = &Object::Create("Kept", &world.Persistent());
    CHECK(SceneLoad::Start("Nowhere", SceneMode::Single) == nullptr);
    const auto load = SceneLoad::Start("Test", SceneMode::Single, false);
    for (int i = 0; i < 10; ++i) {
        world.Step(0.1);
    }
    CHECK(prepared == 1);
    CHECK(load->Progress() == 0.9f);
    CHECK(old);
    load->allowActivation = true;
    trace.clear();
    world.Step(0.1);
    CHECK(load->IsDone());
    CHECK(trace == "ces");
    CHECK_FALSE(old);
    CHECK(kept);
    CHECK(&world.ActiveScene() == load->Scene());
}
