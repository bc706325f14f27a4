/*
 * Checks what cameras show, mostly by drawing small pictures offscreen and counting or comparing
 * their pixels. A studio holds the world, one camera, the device and the renderer; a test places
 * objects, shoots, changes one thing and shoots again. Shooting doesn't step the world, so
 * differences between two pictures come from the change alone. Points, model bounds and bloom
 * sizes are checked by their numbers, and panels by their draw calls.
 */
#include "engine/render/camera.h"
#include "engine/render/debug_lines.h"
#include "engine/render/device.h"
#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"
#include "engine/render/texture.h"
#include "engine/scene/world.h"
#include "engine/spare/bloom_painter.h"
#include "engine/ui/attributes.h"
#include "engine/ui/box.h"
#include "engine/ui/overlay.h"

#include <doctest/doctest.h>
#include <glm/geometric.hpp>

#include <array>

using namespace engine;

TEST_CASE("places in the world and in the picture lead to each other")
{
    World world;
    Object& eye = Object::Create("Camera");
    eye.SetPosition({3, 7, -30});
    eye.SetAngles({5, 10, 0});
    const Camera& camera = eye.Add<Camera>();

    const glm::vec3 crate(1, 9, 2);
    const Camera::PicturePoint seen = camera.ToPicture(crate);
    CHECK_FALSE(seen.IsBehind());
    // The depth is needed for the way back, as a picture point alone stands for a whole line of
    // places in the world.
    CHECK(glm::distance(camera.ToWorld(seen.at, seen.depth), crate) < .001f);
    CHECK(camera.ToPicture(crate + glm::vec3(1, 0, 0)).at.x > seen.at.x);
    CHECK(camera.ToPicture(crate + glm::vec3(0, 1, 0)).at.y > seen.at.y);
    // The camera stands at z -30 and looks towards greater z, so z -40 lies behind it.
    CHECK(camera.ToPicture({3, 7, -40}).IsBehind());
}

namespace {

// The renderer takes the device, so the device must be declared before it. The aspect is static
// and would outlast the studio: it is 1 for the square picture, and the destructor sets 9:16 again
// for the tests that follow.
struct Studio {
    World world;
    Object& eye = Object::Create("Camera");
    Camera& camera = eye.Add<Camera>();
    GraphicsDevice device{"test", {64, 64}, false};
    Renderer renderer{device};

    Studio()
    {
        Camera::SetAspect(1);
        eye.SetPosition({0, 1, -4});
        // Without a sky the background stays dark, which lets Painted count only what objects
        // leave in the picture.
        camera.drawsSky = false;
    }
    ~Studio() { Camera::SetAspect(9.0f / 16); }

    Image Shoot()
    {
        device.BeginFrame();
        renderer.Draw();
        device.EndFrame();
        return device.Read();
    }
    int Painted()
    {
        const Image picture = Shoot();
        int count = 0;
        for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
            // A pixel has four bytes, and alpha is left out of the sum. The colour (10, 10, 10)
            // makes 30 and counts as dark, (11, 10, 10) counts as painted.
            count += picture.pixels[i] + picture.pixels[i + 1] + picture.pixels[i + 2] > 30;
        }
        return count;
    }
};

} // namespace

TEST_CASE("cameras choose what they draw by layers")
{
    Studio studio;
    Object& worker = Object::Create("Worker");
    worker.layer = 2;
    worker.Add<ModelRenderer>("worker");
    CHECK(studio.Painted() > 400);
    // A layer is a value to match against the mask, not the index of a bit: the worker's layer 2
    // shows with mask 2, but not with mask 1.
    studio.camera.mask = 1;
    CHECK(studio.Painted() == 0);
    studio.camera.mask = 2;
    CHECK(studio.Painted() > 400);
    studio.camera.mask = 0;
    CHECK(studio.Painted() == 0);

    // A second camera adds to the picture and has its own layers.
    Object& second = Object::Create("Second camera");
    second.SetPosition({0, 1, -4});
    Camera& added = second.Add<Camera>();
    added.order = 1;
    added.drawsSky = false;
    // The first camera's mask is still 0, so these pixels can come from the second camera only.
    CHECK(studio.Painted() > 400);
}

TEST_CASE("what was seen in a world without shadows casts none in the next one")
{
    Studio studio;
    studio.eye.SetPosition({0, 2, -9});
    Object& room = Object::Create("Room");
    room.Add<ModelRenderer>("section_1");
    auto& environment = room.Add<Environment>();
    environment.shadowDepth = 0;
    Object& worker = Object::Create("Worker");
    worker.Add<ModelRenderer>("worker");
    studio.Shoot();

    worker.SetActive(false);
    environment.shadowDepth = 5;
    const Image first = studio.Shoot();
    // A shadow kept from the shot without shadows would show in the first of these pictures and be
    // gone in the next, so both must agree byte for byte.
    CHECK(first.pixels == studio.Shoot().pixels);
}

TEST_CASE("a mirrored model shows its outside, mirrored")
{
    Studio studio;
    Object& worker = Object::Create("Worker");
    worker.Add<ModelRenderer>("worker");
    worker.SetAngles({0, 52, 0});
    const Image before = studio.Shoot();
    worker.SetAngles({0, -52, 0});
    // A negative scale on one axis turns the winding of the triangles round, and culling by the
    // old winding would show the inside. Turning by -52 instead of 52 makes the result the exact
    // mirror image of the first pose.
    worker.SetScale({-1, 1, 1});
    const Image after = studio.Shoot();

    // The light comes from one side only, so the colours differ a little.
    int different = 0;
    for (int y = 0; y < before.height; ++y) {
        for (int x = 0; x < before.width; ++x) {
            const std::uint8_t* a = before.At(x, y);
            // The camera stands at x 0, so the mirror plane cuts the picture in half, and column 0
            // belongs to column 63.
            const std::uint8_t* b = after.At(before.width - 1 - x, y);
            different += (a[0] + a[1] + a[2] > 30) != (b[0] + b[1] + b[2] > 30);
        }
    }
    CHECK(different < 40);
}

TEST_CASE("a model's box follows its object, hidden or not")
{
    World world;
    Object& site = Object::Create("Site");
    Object& crate = Object::Create("Crate", &site);
    const auto& renderer = crate.Add<ModelRenderer>("crate");
    const glm::vec3 size = renderer.WorldBounds().Size();
    site.SetPosition({10, 0, 0});
    site.SetScale(2);
    site.SetActive(false);
    // The site was moved, scaled and hidden after the crate was made, so the bounds must be worked
    // out from the parent's present state.
    CHECK(renderer.WorldBounds().Centre().x == doctest::Approx(10).epsilon(.01));
    CHECK(glm::distance(renderer.WorldBounds().Size(), size * 2.0f) < .001f);
}

TEST_CASE("a panel in the world costs nothing where nobody sees it")
{
    Studio studio;
    ui::Overlay overlay(studio.device);
    Object& board = Object::Create("Board");
    ui::SetAttribute(board.Add<ui::Canvas>(), "unitsPerMetre", "1000");
    board.Add<ui::Box>().look.face.top = {};
    // The count has to start again with BeginFrame, otherwise the second call would give 2.
    const auto calls = [&] {
        studio.device.BeginFrame();
        overlay.Begin(1);
        overlay.DrawPanels();
        return studio.device.DrawCalls();
    };
    CHECK(calls() == 1);
    board.SetPosition({2, 1, 0}); // half of it is in the picture
    CHECK(calls() == 1);
    board.SetPosition({9, 1, 0});
    CHECK(calls() == 0);
}

TEST_CASE("of two sprites in one place the later one covers the other, wherever their pictures lie in memory")
{
    // The sprites keep pointers to these textures, so they are declared outside the loop and
    // outlive each studio.
    const std::array<Texture, 2> pictures{Texture({1, 1, {255, 0, 0, 255}}),
                                          Texture({1, 1, {0, 255, 0, 255}})};
    for (const std::size_t later : {0, 1}) {
        Studio studio;
        // Both orders are tried, since sorting by the pictures' addresses would pass one of them
        // by luck. The index of the later picture is also the index of its full channel: 0 is red,
        // 1 is green.
        for (const std::size_t i : {1 - later, later}) {
            Object& spot = Object::Create("Spot");
            spot.SetPosition({0, 1, 0});
            spot.Add<Sprite>().picture = &pictures[i];
        }
        CHECK(studio.Shoot().At(32, 32)[later] == 255);
    }
}

TEST_CASE("bloom spills light over the edges of what is bright")
{
    CHECK(BloomPainter::StepSizes({64, 64}, 4) ==
          std::vector<glm::ivec2>{{32, 32}, {16, 16}, {8, 8}, {4, 4}});
    // Halving gives 32 by 8, 16 by 4 and 8 by 2. The next size would be 4 by 1, so the row ends at
    // three although nine were asked for.
    CHECK(BloomPainter::StepSizes({64, 16}, 9).size() == 3);

    Studio studio;
    Object::Create("Worker").Add<ModelRenderer>("worker");
    const int before = studio.Painted();
    auto& bloom = studio.eye.Add<BloomEffect>();
    bloom.threshold = .4f;
    CHECK(studio.Painted() > before + 200);
    bloom.intensity = 0;
    CHECK(studio.Painted() == before);
}

TEST_CASE("debug lines show for their time, before or behind things")
{
    Studio studio;
    auto& worker = Object::Create("Worker").Add<ModelRenderer>("worker");
    // A black worker adds no red of its own to the count.
    worker.tint = {0, 0, 0, 1};
    const auto red = [&] {
        const Image picture = studio.Shoot();
        int count = 0;
        for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
            count += picture.pixels[i] > 100 && picture.pixels[i + 1] < 60;
        }
        return count;
    };
    const auto line = [](double seconds, bool depthTest) {
        // The line stands at z 2, behind the worker as seen from z -4, so only a line without the
        // depth test shows through.
        DebugLines::Add({0, 0.2f, 2}, {0, 1.2f, 2}, Colour::Hex(0xFF0000), seconds, depthTest);
    };
    const int before = red();
    line(0, true);
    const int hidden = red();
    CHECK(hidden == before);
    line(1, false);
    CHECK(red() > hidden + 5);
    studio.world.Step(0.5);
    CHECK(red() > before + 5);
    studio.world.Step(1);
    // By now 1.5 seconds have passed, more than the one second the line was given.
    CHECK(red() == before);
}
