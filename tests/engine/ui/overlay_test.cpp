#include "engine/render/device.h"
#include "engine/scene/world.h"
#include "engine/ui/overlay.h"
#include "engine/ui/templates.h"

#include <doctest/doctest.h>

#include <limits>

using namespace engine;

TEST_CASE("What a screen shows first may come over some frames, and nothing is missing in the end")
{
    World world;
    ui::Templates::Make("dev/kit");
    world.Step(0.1);
    GraphicsDevice device("test", {270, 480}, false);
    const auto draw = [&](ui::Overlay& overlay, double patience) {
        device.BeginFrame();
        overlay.Begin(patience);
        device.BeginOverlay();
        overlay.Draw();
        device.EndFrame();
        return device.Read().pixels;
    };
    ui::Overlay whole(device);
    const auto wanted = draw(whole, std::numeric_limits<double>::infinity());
    ui::Overlay inParts(device);
    CHECK(draw(inParts, 0) != wanted);
    int frames = 1;
    while (frames < 1000 && draw(inParts, 0) != wanted) {
        ++frames;
    }
    CHECK(frames > 10);
    CHECK(frames < 1000);
}
