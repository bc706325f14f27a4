#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/templates.h"
#include "engine/ui/touch.h"

#include <doctest/doctest.h>

using namespace engine;

TEST_CASE("Every template can be made")
{
    for (const std::string& path : ui::Templates::All()) {
        CAPTURE(path);
        World world;
        CHECK_NOTHROW(ui::Templates::Make(path));
        world.Step(0.1);
    }
}

TEST_CASE("A tap clicks the button that it began and ended on")
{
    World world;
    Object& root = ui::Templates::Make("dev/kit");
    auto& touches = input::Touches::Get();
    int clicks = 0;
    auto* button = root.Child("Enter")->Get<ui::Button>();
    const Subscription counting = button->OnClick.Subscribe([&] { ++clicks; });
    const glm::vec2 centre = button->Area().CanvasBounds().Centre();
    const auto step = [&] {
        touches.Update(world.Time().RealTime());
        world.Step(0.1);
    };
    const auto tap = [&](glm::vec2 from, glm::vec2 to) {
        touches.Down(0, from);
        step();
        touches.Move(0, to);
        touches.Up(0);
        step();
    };

    tap(centre, centre + glm::vec2(20, 0));
    CHECK(clicks == 1);
    tap(centre, centre + glm::vec2(400, 0));
    CHECK(clicks == 1);
    // A tap that comes between two frames still takes two of them.
    touches.Down(0, centre);
    touches.Up(0);
    step();
    CHECK(clicks == 1);
    step();
    CHECK(clicks == 2);

    touches.Down(0, centre);
    step();
    button->Owner().SetActive(false);
    touches.Up(0);
    step();
    CHECK(clicks == 2);
}
