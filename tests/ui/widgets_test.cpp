#include "engine/scene/now.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/templates.h"
#include "engine/ui/touch.h"
#include "ui/widgets/cyclic_selection_ui.h"
#include "ui/widgets/timer_text.h"
#include "ui/widgets/tooltip.h"

#include <doctest/doctest.h>

namespace {

engine::ui::Button& AddButton(const char* name, engine::Object& parent, float x)
{
    engine::ui::Rect& rect = engine::ui::Rect::Create(name, &parent);
    rect.SetPosition({x, 0});
    rect.SetSize({100, 100});
    return rect.Owner().Add<engine::ui::Button>();
}

void Pass(engine::World& world, double seconds)
{
    for (int frame = 0; frame < seconds * 60; ++frame) {
        engine::input::Touches::Get().Update(world.Time().RealTime());
        world.Step(1.0 / 60);
    }
}

} // namespace

TEST_CASE("A carousel goes round its owner's list behind a cover")
{
    engine::World world;
    engine::Object& feedback = engine::ui::Templates::Make("ui/feedback");
    engine::Object& root = engine::ui::Rect::Create("Carousel").Owner();
    auto& next = AddButton("Next", root, 100);
    auto& previous = AddButton("Previous", root, -100);
    root.SetActive(false);
    auto& carousel = root.Add<ui::CyclicSelectionUI<int>>();
    engine::ui::Parts parts(root, "test");
    carousel.Bind(parts);
    root.SetActive(true);

    std::vector<int> list{3, 5, 7};
    int current = 7;
    carousel.Setup([&] { return list; }, [&] { return current; });
    carousel.OnTargetChanged.Always([&](const int& element) { current = element; });

    next.Click();
    next.Click(); // dropped: the cover is on its way
    CHECK(current == 7);
    Pass(world, 0.5);
    CHECK(current == 3);
    previous.Click();
    Pass(world, 0.5);
    CHECK(current == 7);

    // The list changes while the screen is covered: it begins at the end that was asked for.
    next.Click();
    list = {1, 2};
    Pass(world, 0.5);
    CHECK(current == 1);
    CHECK_FALSE(feedback.Child("Cover")->IsActive());
    current = 7;
    previous.Click();
    Pass(world, 0.5);
    CHECK(current == 2);

    // A window that closes is left alone.
    next.Click();
    root.rect->SetInteractable(false);
    Pass(world, 0.5);
    CHECK(current == 2);
    root.rect->SetInteractable(true);

    carousel.changesAtOnce = true;
    current = 2;
    next.Click();
    CHECK(current == 1);
    list = {1};
    carousel.EvaluateVisibility();
    CHECK_FALSE(next.Owner().IsActive());
    next.Click();
    CHECK(current == 1);
}

TEST_CASE("A tooltip stays until the next touch, and its button opens it again at once")
{
    engine::World world;
    engine::ui::Rect& root = engine::ui::Rect::Create("Root", nullptr, false);
    root.Owner().Add<engine::ui::Canvas>();
    engine::ui::Button& button = AddButton("OpenButton", root.Owner(), 0);
    engine::Object& bubble = engine::ui::Rect::Create("Bubble", &root.Owner()).Owner();
    auto& tooltip = root.Owner().Add<ui::Tooltip>();
    engine::ui::Parts parts(root.Owner(), "test");
    tooltip.Bind(parts);
    root.Owner().SetActive(true);

    const auto tap = [&](glm::vec2 at) {
        engine::input::Touches::Get().Down(0, at);
        Pass(world, 0.1);
        engine::input::Touches::Get().Up(0);
        Pass(world, 0.1);
    };
    const glm::vec2 onButton = button.Area().CanvasBounds().Centre();
    tap(onButton);
    CHECK(bubble.IsActive());
    tap(onButton);
    CHECK_FALSE(bubble.IsActive());
    tap(onButton);
    tap(onButton + glm::vec2(0, 400));
    CHECK_FALSE(bubble.IsActive());
    tap(onButton);
    CHECK(bubble.IsActive());

    // Several things may share it.
    engine::Object& other = engine::ui::Rect::Create("Other", &root.Owner()).Owner();
    tooltip.OpenFor(other);
    CHECK(bubble.IsActive());
    tooltip.OpenFor(other);
    CHECK_FALSE(bubble.IsActive());
}

TEST_CASE("A timer that is set to a passed end by who hears of it holds up nobody")
{
    engine::World world;
    engine::Object& root = engine::ui::Rect::Create("Timer").Owner();
    engine::ui::Rect::Create("Left", &root).Owner().Add<engine::ui::Text>();
    root.SetActive(false);
    auto& timer = root.Add<ui::TimerText>();
    engine::ui::Parts parts(root, "test");
    timer.Bind(parts);
    root.SetActive(true);
    int told = 0;
    const auto listening = timer.OnElapsed.Subscribe([&] {
        ++told;
        timer.SetEnd(engine::UtcNow());
    });
    timer.SetEnd(engine::UtcNow());
    Pass(world, 0.1);
    CHECK(told > 1);
    CHECK(told <= 6);
}
