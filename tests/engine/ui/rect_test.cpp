#include "engine/render/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/rect.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

#include <doctest/doctest.h>

#include <array>

using namespace engine;
using namespace engine::ui;

namespace {

Rect& Root(glm::vec2 size)
{
    Rect& root = Rect::Create("Root");
    root.SetPivot({0, 0});
    root.SetSize(size);
    return root;
}

Layout& Arranged(Rect& rect, Flow flow)
{
    Layout& layout = rect.Owner().Add<Layout>();
    layout.flow = flow;
    layout.gap = 10;
    return layout;
}

Rect& Block(Rect& parent, glm::vec2 size)
{
    Rect& block = Rect::Create("Block", &parent.Owner());
    block.SetSize(size);
    return block;
}

} // namespace

TEST_CASE("Anchors, pivots, scale and rotation place an element")
{
    World world;
    Rect& root = Root({1000, 2000});
    Rect& child = Rect::Create("Child", &root.Owner());
    child.Stretch(10, 20, 30, 40);
    CHECK(child.Size() == glm::vec2(970, 1930));
    CHECK(child.CanvasCorners()[0] == glm::vec2(10, 40));
    root.SetSize({500, 1000});
    CHECK(child.Size() == glm::vec2(470, 930));

    child.SetAnchor({1, 1});
    child.SetPivot({1, 1});
    child.SetPosition({-5, -5});
    child.SetSize({100, 50});
    CHECK(child.Corner() == glm::vec2(395, 945));
    child.SetAngle(90); // about its middle
    const Bounds turned = child.CanvasBounds();
    CHECK(turned.Size().x == doctest::Approx(50));
    CHECK(turned.Centre().x == doctest::Approx(445));

    Rect& inner = Block(child, {10, 10});
    inner.SetCanvasPosition({300, 300});
    CHECK(glm::distance(inner.CanvasPosition(), {300, 300}) < 0.01f);
    int moves = 0;
    for (float at = -6000; at < 6000; at += 97.3f) {
        inner.SetCanvasPosition({at, -at});
        Rect::Settle();
        const std::uint64_t before = Rect::Changes();
        inner.SetCanvasPosition({at, -at});
        Rect::Settle();
        moves += before != Rect::Changes();
    }
    CHECK(moves == 0); // what follows something at rest rests too
    inner.SetCanvasPosition({300, 300});
    child.SetScale(0); // no place can be found in there, but nothing may break
    inner.SetCanvasPosition({1, 1});
    CHECK(inner.CanvasPosition().x == doctest::Approx(445));
}

TEST_CASE("Layouts follow what changes in them")
{
    World world;
    Rect& root = Root({1000, 1000});
    Rect& row = Rect::Create("Row", &root.Owner());
    Arranged(row, Flow::Row).padding = {5, 5, 5, 5};
    Placement fit = row.Place();
    fit.fitWidth = fit.fitHeight = true;
    row.SetPlace(fit);
    Rect& first = Block(row, {100, 50});
    Rect& second = Block(row, {60, 80});
    CHECK(row.Size() == glm::vec2(180, 90));
    CHECK(second.Corner() == glm::vec2(115, 5));

    first.Owner().SetActive(false);
    CHECK(row.Size().x == 70);
    first.Owner().SetActive(true);
    second.Owner().SetSiblingIndex(0);
    CHECK(first.Corner().x == 75);
    second.Owner().SetParent(&root.Owner());
    CHECK(row.Size() == glm::vec2(110, 60));

    // Hidden while its row was hidden too
    row.Owner().SetActive(false);
    Rect& third = Block(row, {40, 40});
    first.Owner().SetActive(false);
    row.Owner().SetActive(true);
    CHECK(row.Size().x == 50);

    // A fixed width is shared by what grows.
    fit.fitWidth = false;
    fit.size.x = 400;
    row.SetPlace(fit);
    Placement growing = third.Place();
    growing.grow = 1;
    third.SetPlace(growing);
    CHECK(third.Size().x == 390);
}

TEST_CASE("A list that grows fills its view, and scrolls where it is longer")
{
    World world;
    ScrollView& view = Root({400, 600}).Owner().Add<ScrollView>();
    Rect& list = Rect::Create("List", &view.Owner());
    Arranged(list, Flow::Column);
    Rect& card = Block(list, {400, 100});
    Placement growing = card.Place();
    growing.grow = 1;
    card.SetPlace(growing);
    Placement filling = list.Place();
    filling.fitHeight = true;
    list.SetPlace(filling);
    CHECK(list.Size().y == 100);

    filling.grow = 1;
    list.SetPlace(filling);
    CHECK(list.Size().y == 600);
    CHECK(card.Size().y == 600);
    Block(list, {400, 900});
    CHECK(list.Size().y == 1010);
    CHECK(card.Size().y == 100);
}

TEST_CASE("An empty text in a row that is too narrow does no harm")
{
    World world;
    Rect& row = Root({100, 50});
    Arranged(row, Flow::Row);
    Block(row, {80, 50});
    Rect& words = Rect::Create("Words", &row.Owner());
    Placement fit;
    fit.fitWidth = true;
    words.SetPlace(fit);
    words.Owner().Add<Text>();
    const Rect& last = Block(row, {80, 50});
    CHECK(last.Corner().x == 100);
}

TEST_CASE("Rows wrap where the width ends, from the bottom if aligned there")
{
    World world;
    Rect& root = Root({250, 500});
    Layout& layout = Arranged(root, Flow::Wrap);
    layout.align = Align::Start;
    std::array<Rect*, 4> blocks{};
    for (std::size_t i = 0; i < blocks.size(); ++i) {
        blocks[i] = &Block(root, {i == 3 ? 400.0f : 100.0f, 40});
    }
    CHECK(blocks[1]->Corner() == glm::vec2(110, 460));
    CHECK(blocks[2]->Corner() == glm::vec2(0, 410));
    CHECK(blocks[3]->Size().x == 250); // wider than the whole row
    CHECK(layout.ContentHeight(250) == 140);
    layout.align = Align::End;
    layout.Refresh();
    CHECK(blocks[3]->Corner().y == 0);
    CHECK(blocks[0]->Corner().y == 100);
}

TEST_CASE("Mark-up shapes texts and never shows")
{
    struct Case {
        const char* markup;
        const char* letters;
        std::uint32_t count;
    };
    for (const Case& example : {
             Case{"<b>Lift</b>-<size=50%>off</size>", "Lift-off", 8},
             Case{"<color=#FF0000AA>5</color> < 6 <unknown>", "5 < 6 <unknown>", 15},
             Case{"<sprite name=coin>12", "12", 3},
             Case{"</b>a<color=red>b", "</b>a<color=red>b", 17},
             Case{"日本", "日本", 2},
             Case{"", "", 0},
         }) {
        CAPTURE(example.markup);
        const text::Paragraph paragraph(example.markup, text::Weight::Bold, 32);
        CHECK(paragraph.Letters() == example.letters);
        CHECK(paragraph.Characters() == example.count);
    }
    const text::Paragraph plain = text::Paragraph::Plain("<b>x</b>", text::Weight::Bold);
    CHECK(plain.Letters() == "<b>x</b>");
}

TEST_CASE("Texts break between words, shrink to fit, and know their links")
{
    World world;
    Rect& root = Root({300, 400});
    Text& text = root.Owner().Add<Text>();
    text.wrap = true;
    text.text = "One clear sentence that needs <link=https://example.org>several lines</link>";
    text.Refresh();
    const float lines = text.ContentHeight(300);
    CHECK(lines > 3 * 32);
    CHECK(text.ContentHeight(2000) == 32);
    CHECK(text::Paragraph("漢字仮名交じり文", text::Weight::Bold, 32).Place(32, 100, 1).lines.size() == 3);
    // Japanese ends its lines where a phrase ends, unless that wastes too much of them.
    const auto firstLine = [](std::string_view words, float letters) {
        const text::Paragraph paragraph(words, text::Weight::Bold, 32);
        return paragraph.Place(32, letters * 32, 1).lines.at(1).firstGlyph;
    };
    CHECK(firstLine("宝箱から新しいカード", 6) == 4);
    CHECK(firstLine("今すぐ積み荷をのせよう", 4.5f) == 3);
    CHECK(firstLine("飛んだ！<b>見た？</b>", 6) == 4);
    CHECK(firstLine("基地はとてもにぎやか", 8) == 8);
    CHECK(firstLine("ロケットは10機", 6.5f) == 5);
    // Lines are evenly long, and no more than there must be.
    const text::Paragraph remark("The game restarts in the new language. Nothing is lost.",
                                 text::Weight::Bold, 32);
    for (const float width : {280.0f, 470.0f, 780.0f, 2000.0f}) {
        CAPTURE(width);
        const auto even = remark.Place(32, remark.EvenWidth(32, width), 1);
        CHECK(even.lines.size() == remark.Place(32, width, 1).lines.size());
        CHECK(even.width <= width);
        CHECK(even.lines.back().width > even.width / 2);
    }
    // In Japanese they rather differ than tear a name.
    const text::Paragraph places("コバルトベイ、セレス採石場、エウロパ海底", text::Weight::Bold, 32);
    CHECK(places.Place(32, places.EvenWidth(32, 16 * 32), 1).lines.at(1).firstGlyph == 14);

    text.wrap = false;
    text.text = "Go to <link=https://example.org>there</link>";
    text.Refresh();
    const float width = text.ContentWidth();
    CHECK(text.LinkAt({width - 5, 200}) == "https://example.org");
    CHECK(text.LinkAt({5, 200}).empty());
    CHECK(text.LinkAt({width - 5, 300}).empty());
}

TEST_CASE("What holds on to a canvas's edges stays clear of notch and system bar")
{
    const World world;
    const float aspect = Camera::Aspect();
    Camera::SetAspect(1080.0f / 2400);
    SetInsets({.05f, .02f});
    Object& canvas = Rect::Create("Hud").Owner();
    canvas.Add<Canvas>();
    Rect& counters = Rect::Create("Counters", &canvas);
    counters.Stretch();
    // The canvas's 1920 units lie in the middle of the 2400.
    CHECK(counters.CanvasBounds().max.y == doctest::Approx(2160 - 120));
    CHECK(counters.CanvasBounds().min.y == doctest::Approx(-240 + 48));
    SetInsets({});
    Camera::SetAspect(aspect);
}
