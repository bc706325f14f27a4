#include "engine/scene/world.h"
#include "expected_errors.h"
#include "ui/framework/closeable_ui_manager.h"

#include <doctest/doctest.h>

#include <functional>
#include <string>

using namespace ui;

namespace {

struct Window : CloseableUI {
    std::string* closed = nullptr;
    std::function<void()> onClosed;

    void OnClosed() override
    {
        *closed += Owner().Name();
        if (onClosed) {
            onClosed();
        }
        if (!refuses) {
            CloseableUI::OnClosed();
        }
    }
    bool refuses = false;
};

struct Desk {
    engine::World world;
    CloseableUIManager& stack = engine::Object::Create("Stack").Add<CloseableUIManager>();
    std::string closed;

    /// On top, or beneath those that stand there.
    Window& Open(const char* name, std::size_t place = 1000)
    {
        engine::Object& object = engine::Object::Create(name, nullptr, false);
        object.SetSiblingIndex(place);
        auto& window = object.Add<Window>();
        window.closed = &closed;
        object.SetActive(true);
        return window;
    }
};

} // namespace

TEST_CASE("Closing a window closes what lies on top, unless somebody on the way refuses")
{
    const ExpectedErrors errors{"Failed to close B: expected by a test"};
    struct Case {
        const char* name;
        std::function<void(Desk&, Window& a, Window& b, Window& c)> act;
        const char* closed;
        std::size_t left;
    };
    const Case cases[] = {
        {"from the bottom", [](Desk&, Window& a, Window&, Window&) { a.Close(); }, "CBA", 0},
        {"the top one", [](Desk& desk, Window&, Window&, Window&) { desk.stack.Close(); }, "C", 2},
        {"alone",
         [](Desk&, Window& a, Window&, Window&) {
             a.closeEverythingOnTop = false;
             a.Close();
         },
         "A", 2},
        {"past one that can't",
         [](Desk&, Window& a, Window& b, Window&) {
             b.SetCanClose(false);
             a.Close();
         },
         "C", 2},
        {"past one that stays open",
         [](Desk&, Window& a, Window& b, Window&) {
             b.refuses = true;
             a.Close();
         },
         "CB", 2},
        {"while another opens",
         [](Desk& desk, Window& a, Window& b, Window&) {
             b.onClosed = [&] { desk.Open("D"); };
             a.Close();
         },
         "CB", 2},
        {"with one closing another",
         [](Desk&, Window& a, Window& b, Window& c) {
             c.onClosed = [&] { b.Close(); };
             a.Close();
         },
         "CBA", 0},
        {"with one that fails",
         [](Desk&, Window& a, Window& b, Window&) {
             b.onClosed = [] { throw std::runtime_error("expected by a test"); };
             a.Close();
         },
         "CB", 1},
        {"that is destroyed", [](Desk&, Window&, Window& b, Window&) { b.Owner().DestroyNow(); }, "CB", 1},
        {"that is destroyed but can't close",
         [](Desk&, Window&, Window& b, Window&) {
             b.SetCanClose(false);
             b.Owner().DestroyNow();
         },
         "C", 1},
        {"above one that has opened beneath it",
         [](Desk& desk, Window& a, Window&, Window&) {
             desk.Open("D", a.Owner().SiblingIndex());
             desk.stack.Close();
         },
         "C", 3},
        {"all", [](Desk& desk, Window&, Window&, Window&) { desk.stack.CloseAll(); }, "CBA", 0},
    };
    for (const Case& example : cases) {
        CAPTURE(example.name);
        Desk desk;
        Window& a = desk.Open("A");
        Window& b = desk.Open("B");
        Window& c = desk.Open("C");
        example.act(desk, a, b, c);
        CHECK(desk.closed == example.closed);
        CHECK(desk.stack.OpenCloseableCount() == example.left);
    }
}

TEST_CASE("The back key asks about leaving when nothing is open")
{
    Desk desk;
    int asked = 0;
    desk.stack.OnNothingToClose.Always([&] { ++asked; });
    desk.Open("A");
    desk.stack.Close();
    CHECK(asked == 0);
    desk.stack.Close();
    CHECK(asked == 1);
}
