#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/templates.h"
#include "engine/ui/touch.h"
#include "expected_errors.h"
#include "temporary_folder.h"

#include <doctest/doctest.h>

#include <iostream>
#include <sstream>
#include <stdexcept>

using namespace engine;

namespace {

[[noreturn]] void Fail()
{
    throw std::runtime_error("expected by a test");
}

struct Fragile : Component {
    std::string weakness;
    void Try(const char* hook) const
    {
        if (weakness == hook) {
            Fail();
        }
    }
    void OnCreate() override { Try("OnCreate"); }
    void OnEnable() override { Try("OnEnable"); }
    void OnStart() override { Try("OnStart"); }
    void OnUpdate() override { Try("OnUpdate"); }
    void OnPresent() override { Try("OnPresent"); }
    void OnDisable() override { Try("OnDisable"); }
    void OnDestroy() override { Try("OnDestroy"); }
    void OnChildrenChange() override { Try("OnChildrenChange"); }
};

struct Neighbour : Component {
    static inline int hooks = 0;
    void OnCreate() override { ++hooks; }
    void OnStart() override { ++hooks; }
    void OnUpdate() override { ++hooks; }
    void OnPresent() override { ++hooks; }
    void OnDestroy() override { ++hooks; }
};

} // namespace

TEST_CASE("A hook that throws is logged by name, and everything beside it goes on")
{
    for (const char* hook : {"OnCreate", "OnEnable", "OnStart", "OnUpdate", "OnPresent", "OnDisable",
                             "OnDestroy", "OnChildrenChange"}) {
        CAPTURE(hook);
        const ExpectedErrors error{fmt::format("Fragile::{} on Thing failed: expected by a test", hook)};
        World world;
        Neighbour::hooks = 0;
        Object& object = Object::Create("Thing", nullptr, false);
        object.Add<Fragile>().weakness = hook;
        object.Add<Neighbour>();
        object.SetActive(true);
        Object::Create("Part", &object);
        for (int frame = 0; frame < 2; ++frame) {
            world.BeginFrame(.1);
            world.Update();
            world.Present();
            world.EndFrame();
        }
        object.Destroy();
        world.EndFrame();
        CHECK(Neighbour::hooks == 7);
    }
}

TEST_CASE("What could not be made stays off")
{
    const ExpectedErrors errors{"Fragile::OnCreate on Thing failed"};
    World world;
    Object& object = Object::Create("Thing", nullptr, false);
    auto& broken = object.Add<Fragile>();
    broken.weakness = "OnCreate";
    object.SetActive(true);
    CHECK_FALSE(broken.IsRunning());
    broken.SetEnabled(true);
    CHECK_FALSE(broken.IsRunning());
    CHECK_THROWS(Ref<Object>()->Name());
}

TEST_CASE("A handler, a button's click or a routine that throws ends alone")
{
    const ExpectedErrors errors{"(*)() failed: expected by a test",
                                "A routine of Kit failed: expected by a test"};
    World world;
    int heard = 0;
    Event<> event;
    event.Always(Fail);
    event.Always([&] { ++heard; });
    event();
    CHECK(heard == 1);

    Object& root = ui::Templates::Make("dev/kit");
    auto* button = root.Child("Enter")->Get<ui::Button>();
    button->OnClick.Always(Fail);
    button->OnClick.Always([&] { ++heard; });
    auto& touches = input::Touches::Get();
    touches.Down(0, button->Area().CanvasBounds().Centre());
    touches.Update(0);
    touches.Up(0);
    touches.Update(0);
    CHECK(heard == 2);

    const auto start = [&](std::function<Routine()> routine) {
        return world.Routines().Start(&root, std::move(routine));
    };
    const RoutineHandle failing[]{
        start([]() -> Routine {
            co_await NextFrame;
            Fail();
        }),
        start([]() -> Routine { co_await Until{[]() -> bool { Fail(); }}; }),
        start([]() -> Routine {
            co_await During{.1, [](float) { Fail(); }};
        }),
    };
    start([&]() -> Routine {
        co_await Seconds{.5};
        ++heard;
    });
    world.Step(.2);
    for (const RoutineHandle& routine : failing) {
        CHECK_FALSE(routine.IsRunning());
    }
    world.Step(.4);
    CHECK(heard == 3);
}

TEST_CASE("A game that must give up closes first, so that everything is saved")
{
    const TemporaryFolder folder;
    Application application("test", Options::Parse({"--control", "--headless", "--data", folder.path}));
    bool saved = false;
    application.OnPause.Always([&] { saved = true; });
    application.Commands().Add("fail", "", [](const Arguments&, JsonWriter&) { throw 1; });
    std::istringstream commands("fail\n");
    std::streambuf* const before = std::cin.rdbuf(commands.rdbuf());
    CHECK_THROWS_AS(application.Run(), int);
    std::cin.rdbuf(before);
    std::cin.clear();
    CHECK(saved);
}
