#include "engine/render/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"
#include "engine/ui/inspect.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"
#include "engine/ui/touch.h"
#include "engine/ui/touch_area.h"

#include <doctest/doctest.h>

#include <string>

using namespace engine;
using namespace engine::ui;

namespace {

/// A world with a camera, and fingers that act frame by frame.
struct Fixture {
    World world;
    input::Touches& touches = input::Touches::Get();

    Fixture()
    {
        touches.Clear();
        Object::Create("Camera").Add<Camera>();
    }
    ~Fixture() { touches.Clear(); }

    void Step()
    {
        touches.Update(world.Time().RealTime());
        world.Step(0.02);
    }
    void Drag(glm::vec2 from, glm::vec2 to)
    {
        touches.Down(0, from);
        Step();
        for (int i = 1; i <= 5; ++i) {
            touches.Move(0, from + (to - from) * static_cast<float>(i) / 5.0f);
            Step();
        }
        touches.Up(0);
        Step();
    }
    void Tap(glm::vec2 at) { Drag(at, at); }
};

struct Clickable : Component, input::TouchHandler {
    int taps = 0;
    void OnTap(input::Touch&) override { ++taps; }
};

Rect& Filling(const char* name, Object& parent)
{
    Rect& rect = Rect::Create(name, &parent);
    rect.Stretch();
    return rect;
}

} // namespace

TEST_CASE_FIXTURE(Fixture, "Things in the world take taps without a drag, where no element lies above them")
{
    Object& thing = Object::Create("Thing");
    thing.SetPosition({0, 0, 10});
    thing.Add<input::Collider>();
    auto& clickable = thing.Add<Clickable>();
    const glm::vec2 middle = ScreenSize / 2.0f;

    Tap(middle);
    CHECK(clickable.taps == 1);
    Drag(middle, middle + glm::vec2(15, 0)); // still on it
    CHECK(clickable.taps == 1);
    Tap({100, 100});
    CHECK(clickable.taps == 1);

    Rect& canvas = Rect::Create("Hud");
    canvas.Owner().Add<Canvas>();
    Rect& panel = Filling("Panel", canvas.Owner());
    panel.Owner().Add<Box>();
    Tap(middle);
    CHECK(clickable.taps == 1);
    glm::vec2 point;
    CHECK_THROWS_WITH(FindTouchable("Thing", point), "Thing is behind Hud/Panel");
    panel.Owner().SetActive(false);
    CHECK(&FindTouchable("Thing", point) == &thing);
    Tap(point);
    CHECK(clickable.taps == 2);
}

TEST_CASE_FIXTURE(Fixture, "A list scrolls under a finger that began on one of its buttons")
{
    Rect& canvas = Rect::Create("Hud");
    canvas.Owner().Add<Canvas>();
    ScrollView& view = Filling("List", canvas.Owner()).Owner().Add<ScrollView>();
    Rect& content = Rect::Create("Content", &view.Owner());
    content.SetAnchors({0, 1}, {1, 1});
    content.SetPivot({0.5f, 1});
    content.SetHeight(ScreenSize.y + 1000);
    int clicks = 0;
    Subscriptions subscriptions;
    for (const float y : {-200.0f, -2700.0f}) {
        Rect& row = Rect::Create("Row", &content.Owner());
        row.SetAnchor({0.5f, 1});
        row.SetPosition({0, y});
        row.SetSize({400, 100});
        subscriptions += row.Owner().Add<Button>().OnClick.Subscribe([&] { ++clicks; });
    }
    const glm::vec2 first = FindActive("Row[1]").rect->CanvasBounds().Centre();

    Tap(first);
    CHECK(clicks == 1);
    glm::vec2 point;
    CHECK_THROWS_WITH(FindTouchable("Row[2]", point), "Row[2] is off the screen");
    Drag(first, first + glm::vec2(0, 100));
    CHECK(clicks == 1);
    CHECK(view.Offset().y > 50);
    Drag(first - glm::vec2(0, 300), first - glm::vec2(0, 1200)); // beyond the beginning
    CHECK(view.Offset().y < 0);
    Tap({100, 100}); // holds it there for a moment
    CHECK(view.Offset().y < 0);
    for (int i = 0; i < 100; ++i) {
        Step();
    }
    CHECK(view.Offset().y == doctest::Approx(0));
    view.SetNormalizedPosition({0, 0});
    CHECK(view.Offset().y == 1000);
    CHECK(FindTouchable("List/Row[2]", point).rect);
    CHECK(List(&canvas.Owner()).size() == 5);
}

TEST_CASE_FIXTURE(Fixture, "Who hears that a list has scrolled may change what lies beside it")
{
    Rect& canvas = Rect::Create("Hud");
    canvas.Owner().Add<Canvas>();
    ScrollView& view = Filling("List", canvas.Owner()).Owner().Add<ScrollView>();
    Rect& content = Rect::Create("Content", &view.Owner());
    content.SetHeight(ScreenSize.y + 1000);
    Rect& mark = Rect::Create("Mark", &canvas.Owner());
    mark.SetSize({10, 10});
    view.SetNormalizedPosition({0, 0});
    const Subscription listening = view.OnScroll.Subscribe([&] { mark.SetWidth(mark.Size().x + 10); });
    content.SetHeight(ScreenSize.y); // which brings the list back to its beginning
    CHECK(canvas.Size().y == ScreenSize.y);
    CHECK(mark.Size().x == 20);
    mark.SetWidth(50);
    CHECK(mark.Size().x == 50);
}

TEST_CASE_FIXTURE(Fixture, "The canvas with the higher order lies on top, whatever the tree says")
{
    Rect& canvas = Rect::Create("Hud");
    canvas.Owner().Add<Canvas>();
    Rect& upper = Filling("Upper", canvas.Owner());
    upper.Owner().Add<Canvas>().SetOrder(5);
    upper.Owner().Add<Box>();
    Filling("Lower", canvas.Owner()).Owner().Add<Box>();
    glm::vec2 point;
    CHECK_THROWS_WITH(FindTouchable("Lower", point), "Lower is behind Hud/Upper");
    upper.Owner().Get<Canvas>()->SetOrder(-1);
    CHECK_NOTHROW(FindTouchable("Lower", point));
}

TEST_CASE_FIXTURE(Fixture, "A tap that comes too late for what covered the screen reaches nothing beneath it")
{
    Rect& canvas = Rect::Create("Hud");
    canvas.Owner().Add<Canvas>();
    const auto add = [&](const char* name) -> Clickable& {
        Rect& rect = Filling(name, canvas.Owner());
        rect.Owner().Add<Box>();
        return rect.Owner().Add<Clickable>();
    };
    const Clickable& beneath = add("Beneath");
    Rect& window = Filling("Window", canvas.Owner());
    window.Owner().Add<TouchArea>();
    const Clickable& above = add("Above");
    above.Owner().SetActive(false);

    Tap({500, 500});
    window.Owner().SetActive(false);
    Tap({550, 450});
    CHECK(beneath.taps == 0);
    above.Owner().SetActive(true);
    Tap({500, 500});
    CHECK(above.taps == 1);
    above.Owner().SetActive(false);
    world.Step(0.4);
    Tap({500, 500});
    CHECK(beneath.taps == 1);

    window.Owner().SetActive(true);
    Tap({500, 500});
    window.Owner().SetActive(false);
    Tap({700, 500}); // aimed at something else
    Tap({700, 500});
    CHECK(beneath.taps == 3);
}

TEST_CASE("A button can be pressed once nobody holds a lock on it or above it, if its own state allows it")
{
    Fixture fingers;
    Object& hud = Rect::Create("Hud").Owner();
    hud.Add<Canvas>();
    Rect& place = Rect::Create("Buy", &hud);
    place.SetSize({200, 100});
    auto& buy = place.Owner().Add<Button>();
    int clicks = 0;
    buy.OnClick.Always([&] { ++clicks; });
    const glm::vec2 middle = place.CanvasBounds().Centre();

    Lock guide = place.locks.Hold();
    Lock popup = hud.rect->locks.Hold();
    buy.SetInteractable(false);
    buy.SetInteractable(true); // there are coins again
    CHECK(place.Light() == buy.offLight);
    fingers.Tap(middle);
    guide.End();
    CHECK(place.Light() == 1);
    fingers.Tap(middle);
    CHECK(clicks == 0);
    popup.End();
    fingers.Tap(middle);
    CHECK(clicks == 1);

    guide = place.locks.Hold();
    buy.SetInteractable(false);
    guide.End();
    fingers.Tap(middle);
    CHECK(clicks == 1);
}

TEST_CASE_FIXTURE(Fixture, "A field takes as many whole letters as it has room for")
{
    auto& field = Rect::Create("Field").Owner().Add<TextField>();
    field.longest = 7;
    field.Type("ロケット"); // three bytes a letter
    CHECK(field.Written() == "ロケ");
    field.Type("22");
    CHECK(field.Written() == "ロケ2");
}
