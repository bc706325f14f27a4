#include "engine/base/calm.h"
#include "engine/render/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"
#include "engine/ui/touch.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/launch/launch_view.h"
#include "production/spare/universe_camera_drag.h"
#include "progression/spare/galaxy_region.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;
using engine::input::Touches;

namespace {

struct Finger {
    Finger()
    {
        Touches::Get().Clear();
        camera.SetTowerHeight(56);
        camera.Drag().MoveToMiddle();
    }
    ~Finger() { Touches::Get().Clear(); }

    void Step(int frames = 1)
    {
        for (int i = 0; i < frames; ++i) {
            Touches::Get().Update(world.Time().RealTime());
            world.Step(1 / 60.0);
        }
    }
    float Height() const { return camera.Drag().Position().y; }
    // Where the things in the hangar's plane appear, in units of the screen.
    float OnScreen(float height) const
    {
        return camera.Camera().ToPicture({0, height, 0}).at.y * engine::ui::PictureSize().y;
    }

    engine::World world;
    HangarCameraManager& camera = engine::Object::Create("Camera").Add<HangarCameraManager>();
};

} // namespace

TEST_CASE("What lies under the finger stays there; let go, the camera glides on and comes to rest")
{
    engine::Camera::SetAspect(9 / 16.0f);
    SUBCASE("on the usual screen") {}
    SUBCASE("on a tall phone")
    {
        engine::Camera::SetAspect(9 / 20.0f);
    }
    Finger finger;
    const float aside = finger.camera.Drag().Position().x;
    const float thing = finger.Height();
    const float before = finger.OnScreen(thing);
    Touches::Get().Down(0, {500, 900});
    finger.Step();
    for (int i = 1; i <= 10; ++i) {
        Touches::Get().Move(0, {500, 900 + 30 * i});
        finger.Step();
        CHECK(finger.OnScreen(thing) - before == Approx(30 * i).epsilon(0.01));
    }
    Touches::Get().Up(0);
    const float released = finger.Height();
    finger.Step(30);
    CHECK(finger.Height() < released);
    finger.Step(200);
    const float rest = finger.Height();
    finger.Step(60);
    CHECK(finger.Height() == Approx(rest));
    CHECK(finger.camera.Drag().Position().x == aside);
    engine::Camera::SetAspect(9 / 16.0f);
}

TEST_CASE("A tap in the world hits what is seen there, on every screen")
{
    for (const float aspect : {9 / 16.0f, 9 / 20.0f, 4 / 3.0f}) {
        engine::Camera::SetAspect(aspect);
        Finger finger;
        auto& thing = engine::Object::Create("Thing").Add<engine::input::Collider>();
        thing.Owner().SetPosition({1, finger.Height() + 6, 0});
        const glm::vec2 seen = finger.camera.Camera().ToPicture(thing.Owner().WorldPosition()).at;
        const glm::vec2 onCanvas = (seen - 0.5f) * engine::ui::PictureSize() + engine::ui::ScreenSize * 0.5f;
        CHECK(engine::input::Collider::Pick(onCanvas) == &thing.Owner());
        CHECK(engine::input::Collider::Pick(onCanvas + glm::vec2(0, 120)) == nullptr);
    }
    engine::Camera::SetAspect(9 / 16.0f);
}

TEST_CASE("Pulled beyond its area, the camera stops at the end and springs back")
{
    Finger finger;
    finger.camera.Drag().MoveToBot();
    const float bottom = finger.Height();
    Touches::Get().Down(0, {500, 200});
    finger.Step();
    Touches::Get().Move(0, {500, 1900});
    finger.Step();
    const float gives = bottom - finger.Height();
    CHECK(gives > 1);
    CHECK(gives < 4);
    Touches::Get().Up(0);
    finger.Step(180);
    CHECK(finger.Height() == Approx(bottom));
}

TEST_CASE("Above a high panel even the lowest crew is seen, and not from beneath the ground")
{
    constexpr float ground = -4.3f;
    constexpr float crew = -0.7f;
    constexpr float panel = 1000;
    Finger finger;
    finger.camera.ShowAbovePanel({0, crew}, panel, 0.12f);
    finger.Step(120);
    CHECK(finger.Height() > ground);
    CHECK(finger.OnScreen(crew) > panel);
}

TEST_CASE("A glide takes the camera out of the player's hands until it has arrived")
{
    Finger finger;
    const float top = finger.camera.Drag().Bounds().safe.max.y;
    finger.camera.Drag().AnimateToPosition({0, 1000}, 0.3f);
    finger.Step(10);
    CHECK_FALSE(finger.camera.Drag().IsEnabled());
    finger.Step(240);
    CHECK(finger.camera.Drag().IsEnabled());
    CHECK(finger.Height() == Approx(top));
}

TEST_CASE("Areas keep the camera inside, whatever their shape")
{
    CameraBounds area{{-2, 0}, {2, 10}};
    CHECK(area.Clamp({5, -3}) == glm::vec2(2, 0));
    area.isCircle = true;
    CHECK(area.Contains({4, 5}));
    CHECK(area.Clamp({10, 5}) == glm::vec2(5, 5));
    area.Narrow(7);
    CHECK(area.min.y == area.max.y);
}

TEST_CASE("A camera between magnets follows swipes and the ends of the screen, one magnet at a time")
{
    Finger finger;
    const auto region = [](float height) -> progression::GalaxyRegion& {
        engine::Object& place = engine::Object::Create("Region");
        place.SetPosition({0, height, 0});
        return place.Add<progression::GalaxyRegion>();
    };
    auto& low = region(0);
    auto& middle = region(10);
    auto& high = region(30);
    auto& drag = engine::Object::Create("Map").Add<MagneticCameraDrag>();
    drag.SetMagnets({&high, &low, &middle});
    CHECK(low.CameraOverRegion());
    const auto touch = [&](float from, float to) {
        finger.Step(70);
        Touches::Get().Down(0, {500, from});
        finger.Step();
        Touches::Get().Move(0, {500, to});
        finger.Step();
        Touches::Get().Up(0);
        finger.Step(30);
        return drag.Owner().Position().y;
    };
    CHECK(touch(1500, 900) == 10);
    CHECK(middle.CameraOverRegion());
    CHECK_FALSE(low.CameraOverRegion());
    CHECK(touch(300, 300) == 30);
    CHECK(touch(300, 300) == 30);
    CHECK(touch(900, 900) == 30);
    CHECK(touch(900, 1500) == 10);
}

TEST_CASE("a newcomer's map ends at a height, until he may see all of it")
{
    engine::World world;
    auto& drag = engine::Object::Create("Camera").Add<UniverseCameraDrag>();
    drag.SetOriginalBounds({{{0, 3}, {0, 20}}, {{0, 1}, {0, 22}}});
    drag.SetTutorialBounds(8);
    CHECK(drag.Position().y == 8);
    drag.MoveToBot();
    CHECK(drag.Position().y == 8);
    drag.LeaveTutorial();
    drag.MoveToBot();
    CHECK(drag.Position().y == 3);
}

TEST_CASE("A launch shows every rocket from foot to nose, wherever the camera travels")
{
    engine::World world;
    auto& camera = engine::Object::Create("Eye").Add<engine::Camera>();
    for (const float height : {15.0f, 32.0f, 40.0f, 76.0f}) {
        const LaunchView view(height);
        camera.fieldOfView = view.FieldOfView();
        for (float flying = 0; flying < 25; ++flying) {
            CAPTURE(height);
            CAPTURE(flying);
            camera.Owner().SetPosition(view.Eye(flying));
            camera.Owner().SetAngles({-view.Pitch(flying), 0, 0});
            CHECK(camera.ToPicture({0, 0, 0}).at.y == Approx(0.143).epsilon(0.01));
            CHECK(camera.ToPicture({0, height, 0}).at.y == Approx(0.857).epsilon(0.01));
        }
    }

    const LaunchView tall(76);
    CHECK(tall.Pitch(0) > 0);
    CHECK(tall.Pitch(20) < 0);
    engine::PrefersCalm() = true;
    CHECK(tall.Pitch(20) == tall.Pitch(0));
    engine::PrefersCalm() = false;
}
