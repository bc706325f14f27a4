#include "engine/render/device.h"
#include "engine/scene/world.h"
#include "engine/ui/box.h"
#include "engine/ui/overlay.h"

#include <doctest/doctest.h>

#include <random>
#include <string>
#include <vector>

using namespace engine;
using namespace engine::ui;

TEST_CASE("what is drawn in pieces looks like what is drawn as a whole")
{
    World world;
    GraphicsDevice device("test", {54, 96}, false);
    Overlay overlay(device);
    Object& root = Object::Create("Root");
    const auto& canvas = root.Add<Canvas>();
    std::vector<Object*> all{&root};
    std::minstd_rand random{7};
    const auto below = [&](std::size_t end) { return random() % end; };
    for (int i = 0; i < 60; ++i) {
        Rect& made = Rect::Create("Element", all[below(all.size())]);
        made.SetSize({50 + below(300), 50 + below(300)});
        made.Owner().Add<Box>().look.face.top = Colour::Hex(0xFFFFFF);
        if (i % 20 == 10) {
            made.Owner().Add<Canvas>().SetOrder(static_cast<int>(below(3)) - 1);
        }
        all.push_back(&made.Owner());
    }
    const auto shapes = [&] {
        device.BeginFrame();
        overlay.Begin(1);
        overlay.Draw();
        std::string bytes;
        for (const Canvas* each : Canvas::All()) {
            bytes.append(reinterpret_cast<const char*>(each->shapes.data()),
                         each->shapes.size() * sizeof(Painter::Shape));
        }
        return bytes;
    };
    std::size_t differences = 0;
    for (int i = 0; i < 1000; ++i) {
        Rect& rect = *all[1 + below(all.size() - 1)]->rect;
        const auto amount = static_cast<float>(below(5));
        switch (below(9)) {
        case 0:
            rect.SetPosition({amount * 300, amount * 200});
            break;
        case 1:
            rect.SetScale(amount / 2);
            break;
        case 2:
            rect.SetAlpha(amount / 2);
            break;
        case 3:
            rect.SetShift({0, amount * 400});
            break;
        case 4:
            rect.SetClipsContent(amount < 1);
            break;
        case 5:
            rect.Owner().SetActive(amount > 0);
            break;
        case 6:
            rect.SetSize({amount * 100, 100});
            break;
        case 7:
            rect.Owner().MoveToEnd();
            break;
        default:
            rect.Owner().Get<Box>()->SetEnabled(amount > 0);
            break;
        }
        const auto inPieces = shapes();
        canvas.Area().MarkChanged();
        differences += inPieces != shapes();
    }
    CHECK(differences == 0);
}
