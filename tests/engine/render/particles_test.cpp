/*
 * Reads each particle effect in the assets, then follows one emitter through its life by the
 * brightness of the picture's middle. Each measurement steps the world and draws a frame, so the
 * checks build on each other and their order matters.
 */
#include "engine/data/file.h"
#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/particles.h"
#include "engine/render/renderer.h"
#include "engine/scene/world.h"

#include <doctest/doctest.h>

using namespace engine;

TEST_CASE("every particle effect can be read")
{
    for (const std::string& path : ListAssets("particles")) {
        CAPTURE(path);
        ParticleEffect effect;
        std::string error;
        CHECK_MESSAGE(FromJson(*ReadAsset(path), effect, &error), error);
        CHECK(std::filesystem::exists(AssetPath(effect.picture)));
    }
}

TEST_CASE("particles start, live on after a stop, and end")
{
    World world;
    Object& eye = Object::Create("Camera");
    eye.SetPosition({0, 0, -10});
    eye.Add<Camera>().drawsSky = false;
    auto& emitter = Object::Create("Sparks").Add<ParticleEmitter>();
    emitter.effect.rate = 100;
    // Without speed the particles stay where they start, in the one pixel that is measured.
    emitter.effect.speed = {0, 0};
    GraphicsDevice device("test", {32, 32}, false);
    Renderer renderer(device);
    const auto light = [&](double seconds) {
        world.Step(seconds);
        device.BeginFrame();
        renderer.Draw();
        device.EndFrame();
        return static_cast<int>(device.Read().At(16, 16)[0]);
    };

    CHECK(light(0) == 0);
    CHECK(light(.5) > 100);
    emitter.Stop();
    CHECK(light(.2) > 100);
    // Stop ends the supply only; what has already started lives on and must be gone 1.2 seconds
    // later.
    CHECK(light(1) == 0);
    emitter.Play();
    CHECK(light(100) > 100); // it caught up with what nobody saw
    emitter.Hide();
    CHECK(light(.1) == 0);

    emitter.Owner().SetPosition({0, -1, 0});
    emitter.Play();
    CHECK(light(.5) == 0);
    // The emitter lies out of the measured pixel at -1, and ground at -.1 brings its particles
    // back up into it.
    emitter.ground = -.1f; // they lie on it
    CHECK(light(.1) > 100);
}
