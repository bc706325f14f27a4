/*
 * Draws whole frames offscreen and reads them back, from an empty sky to a full hangar. Some tests
 * look at pixels, some keep an eye on the number of draw calls, and two of them also save their
 * picture under build/pictures for a person to look at. The world and its objects are set up and
 * stepped first; then each frame goes through BeginFrame, Draw, EndFrame and Read in that order.
 */
#include "engine/data/file.h"
#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/renderer.h"
#include "engine/scene/world.h"
#include "hangar_scene.h"
#include "source_folder.h"

#include <GLES3/gl3.h>
#include <doctest/doctest.h>

#include <array>

using namespace engine;

TEST_CASE("a frame is drawn offscreen and read back, on a very fine display too")
{
    for (const glm::ivec2 size : {glm::ivec2(90, 160), glm::ivec2(1440, 1600)}) {
        CAPTURE(size.x);
        World world;
        Object::Create("Camera").Add<Camera>();
        GraphicsDevice device("test", size, false);
        Renderer renderer(device);
        device.BeginFrame();
        renderer.Draw();
        device.EndFrame();

        // The large world is drawn at three quarters of the size, 1440 by 1600 becoming 1080 by
        // 1200, while the picture that is read keeps the full size.
        CHECK(device.WorldSize() == (size.x == 90 ? size : glm::ivec2(1080, 1200)));
        const Image picture = device.Read();
        CHECK(picture.width == size.x);
        // Looking at both ends of the first and last rows finds a picture that is upside down or
        // fills only part of the frame.
        for (const int x : {0, size.x - 1}) {
            CHECK(picture.At(x, 0)[2] < 80);
            CHECK(picture.At(x, size.y - 1)[2] > 200);
        }
    }
}

TEST_CASE("the chip smooths the picture itself where it can")
{
    World world;
    GraphicsDevice device("test", {16, 16}, false);
    // The functions below are passed as plain pointers and can't capture anything, so the count
    // has to be static for them to reach it.
    static int samplesAsked;
    const auto attach = [](unsigned target, unsigned attachment, unsigned kind, unsigned texture, int level,
                           int samples) {
        samplesAsked = samples;
        glFramebufferTexture2D(target, attachment, kind, texture, level);
    };
    // Leaves out the number of samples, so this framebuffer reports 0 samples although 4 were
    // asked for.
    const auto store = [](unsigned target, int, unsigned format, int width, int height) {
        glRenderbufferStorage(target, format, width, height);
    };
    // Gives the depth buffer no storage, which leaves the framebuffer incomplete. The target then
    // has to fall back on smoothing with four samples, as it does when there are no such functions
    // at all.
    const auto fail = [](unsigned, int, unsigned, int, int) {};
    for (const SmoothingInChip chip : {SmoothingInChip{attach, store}, {attach, fail}, {}}) {
        samplesAsked = 0;
        const WorldTarget target({16, 16}, chip);
        CHECK(samplesAsked == (chip.attachTexture ? 4 : 0));
        target.Bind();
        GLint samples = 0;
        glGetIntegerv(GL_SAMPLES, &samples);
        CHECK(samples == (chip.storeDepth == +store ? 0 : 4)); // the rest is the driver's own matter
        glClearColor(0, 1, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        // Finish has to come before the read, since the pixel is taken from the flat framebuffer.
        // Whichever way was chosen, the green must arrive there.
        target.Finish();
        glBindFramebuffer(GL_FRAMEBUFFER, target.Flat());
        std::array<std::uint8_t, 4> pixel{};
        glReadPixels(8, 8, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
        CHECK(pixel == std::array<std::uint8_t, 4>{0, 255, 0, 255});
    }
    CHECK(glGetError() == GL_NO_ERROR);
}

TEST_CASE("a hangar at work")
{
    World world;
    HangarScene scene;
    // Two seconds let the workers' moves and the sparks get under way before the frame is taken.
    world.Step(2);
    GraphicsDevice device("test", {540, 960}, false);
    Renderer renderer(device);
    device.BeginFrame();
    renderer.Draw();
    device.EndFrame();
    SavePng(device.Read(), SourceFolder() / "build/pictures/hangar.png");
    CHECK(device.DrawCalls() <= 150);
}

TEST_CASE("lamps shine on the wall behind them")
{
    World world;
    Object& room = Object::Create("Room");
    auto& model =
        room.Add<ModelRenderer>("section_1", production::Place::Of(core::HangarId::FirstHangar).row);
    Object& eye = Object::Create("Camera");
    eye.SetPosition({0, 2, -9});
    eye.Add<Camera>();
    GraphicsDevice device("test", {90, 160}, false);
    Renderer renderer(device);
    /// How much redder than blue the picture is.
    const auto warmth = [&] {
        device.BeginFrame();
        renderer.Draw();
        device.EndFrame();
        const Image picture = device.Read();
        int sum = 0;
        for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
            // A pixel of (120, 90, 60) adds 60 and a bluish one takes away, so the sum can be
            // negative and only the difference between two pictures counts.
            sum += picture.pixels[i] - picture.pixels[i + 2];
        }
        return sum;
    };
    const int lit = warmth();
    model.ShowNode("Halos", false);
    CHECK(lit > warmth() + 1000);
}

TEST_CASE("the particle effects side by side")
{
    World world;
    Object& eye = Object::Create("Camera");
    eye.SetPosition({0, 0, -34});
    eye.Add<Camera>();
    GraphicsDevice device("test", {540, 960}, false);
    Renderer renderer(device);
    int i = 0;
    for (const std::string& path : ListAssets("particles")) {
        const int row = i / 3;
        Object& spot = Object::Create(path);
        // Three effects stand in each row, 5 units apart: number 4 goes to row 1, at x 0 and y 6.
        spot.SetPosition({-5 + 5 * static_cast<float>(i % 3), 11 - 5 * static_cast<float>(row), 0});
        // The emitter wants the bare name of an effect, so the folder and the ending are taken off
        // the path.
        spot.Add<ParticleEmitter>(std::filesystem::path(path).stem().string());
        ++i;
    }
    world.Step(.45);
    device.BeginFrame();
    renderer.Draw();
    device.EndFrame();
    SavePng(device.Read(), SourceFolder() / "build/pictures/particles.png");
    CHECK(device.DrawCalls() < 15);
}
