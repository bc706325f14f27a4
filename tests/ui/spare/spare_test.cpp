#include "engine/scene/world.h"
#include "engine/spare/ui_anchor.h"
#include "engine/ui/button.h"
#include "engine/ui/layout.h"
#include "ui/spare/arrangers.h"
#include "ui/spare/auto_rotate.h"
#include "ui/spare/content_scroller.h"
#include "ui/spare/fade_from_black.h"
#include "ui/spare/previewed_steps.h"
#include "ui/spare/random_show.h"
#include "ui/spare/scale_tweener.h"
#include "ui/spare/tap_particles.h"
#include "ui/spare/ui_badge.h"

#include <doctest/doctest.h>

#include <algorithm>

using engine::ui::Rect;

namespace {

struct Board {
    engine::World world;
    engine::Object& whole = Rect::Create("Whole").Owner();

    Board() { whole.rect->SetSize({400, 100}); }

    Rect& Add(const char* name, float width = 40)
    {
        Rect& made = Rect::Create(name, &whole);
        made.SetSize({width, 20});
        return made;
    }
    void Play(int frames)
    {
        for (int i = 0; i < frames; ++i) {
            world.Step(0.1);
        }
    }
    int Shown() const
    {
        return static_cast<int>(
            std::ranges::count_if(whole.Children(), [](const auto& each) { return each->IsActive(); }));
    }
};

} // namespace

TEST_CASE_FIXTURE(Board, "content moves between its places, and no further")
{
    auto& scroller = whole.Add<ui::UIContentScroller>();
    scroller.content = &Add("Content");
    scroller.positions = {{0, 0}, {-100, 30}};
    scroller.ignoreY = true;
    int completed = 0;
    scroller.OnTweenComplete.Always([&completed] { ++completed; });
    CHECK(scroller.TweenToNext());
    CHECK_FALSE(scroller.TweenToNext());
    Play(12);
    CHECK(completed == 1);
    CHECK(scroller.content->Place().position == glm::vec2(-100, 0));
    CHECK(scroller.TweenToPrevious());
    whole.SetActive(false);
    CHECK(scroller.content->Place().position == glm::vec2(0, 0));
}

TEST_CASE_FIXTURE(Board, "a button shows how far it can go, and comes back")
{
    Rect& button = Add("Button");
    button.SetPosition({7, 0});
    auto& click = button.Owner().Add<engine::ui::Button>();
    auto& tween = button.Owner().Add<ui::SimpleTween>();
    tween.offset = {0, 50};
    tween.speed = 2;
    click.Click();
    Play(8);
    CHECK(button.Place().position == glm::vec2(7, 50));
    Play(8);
    CHECK(button.Place().position == glm::vec2(7, 0));
}

TEST_CASE_FIXTURE(Board, "a row stands around the middle; a frozen one stays when a child goes")
{
    Rect& first = Add("A");
    Rect& second = Add("B", 60);
    Add("C");
    auto& row = whole.Add<ui::HorizontalCenteredLayoutGroup>();
    row.UpdateLayout(2);
    CHECK(Shown() == 2);
    CHECK(first.Place().position.x == -30);
    CHECK(second.Place().position.x == 20);
    row.UpdateLayout(9);
    CHECK(Shown() == 3);

    whole.Add<engine::ui::Layout>();
    ui::ResetLayout(whole, true);
    Play(2);
    const glm::vec2 before = second.Corner();
    first.Owner().SetActive(false);
    CHECK(second.Corner() == before);
}

TEST_CASE_FIXTURE(Board, "ornaments")
{
    auto& pulse = whole.Add<ui::ScaleTweener>();
    pulse.elements = {engine::Ref(&Add("A"))};
    pulse.Tween();
    Play(25);
    CHECK(pulse.Active()); // again and again
    pulse.Stop();
    CHECK_FALSE(pulse.Active());

    engine::Object& wheel = engine::Object::Create("Wheel");
    wheel.Add<ui::AutoRotate>();
    Play(1);
    CHECK((wheel.Rotation() * glm::vec3(1, 0, 0)).y < 0);

    Add("B");
    whole.Add<ui::RandomShow>();
    CHECK(Shown() == 1);

    Add("Badge").Owner().Add<engine::ui::Picture>();
    const auto& words = Add("BadgeText").Owner().Add<engine::ui::Text>();
    auto& badge = whole.Add<ui::UIBadge>();
    engine::ui::Parts parts(whole, "test");
    badge.Bind(parts);
    badge.SetText("New");
    CHECK(words.Shown() == "New");

    Rect& follower = Add("Follower");
    follower.Owner().Add<engine::ui::UIAnchor>().SetTarget(&whole);
    CHECK(follower.CanvasPosition() == whole.rect->CanvasPosition());
}

TEST_CASE_FIXTURE(Board, "steps show what would come next, and never take back what is done")
{
    for (int i = 0; i < 10; ++i) {
        Add("Step");
    }
    auto& steps = whole.Add<ui::PreviewedStepsUI>();
    using Rounding = ui::PreviewedStepsUI::Rounding;
    for (const auto& [rounding, fill] :
         {std::pair{Rounding::Floor, 3}, {Rounding::Round, 4}, {Rounding::Ceil, 4}}) {
        steps.rounding = rounding;
        steps.UpdateFillBar(0.39f);
        CHECK(steps.CurrentFill() == fill);
    }
    steps.rounding = Rounding::Floor;
    steps.UpdateFillBar(0.3f);
    steps.UpdatePreviewFillBarToNextSegment(0.305f);
    CHECK(steps.PreviewFill() == 3);
    steps.UpdatePreviewFillBarToNextSegment(0.35f);
    CHECK(steps.PreviewFill() == 4);
    steps.UpdatePreviewFillBar(0.1f);
    CHECK(whole.Children()[2]->rect->Alpha() == 1);
}

TEST_CASE_FIXTURE(Board, "a black cover clears up and is gone")
{
    Rect& cover = Add("Cover");
    cover.Owner().Add<ui::FadeFromBlack>();
    Play(6);
    CHECK(cover.Owner().IsActive());
    Play(6);
    CHECK_FALSE(cover.Owner().IsActive());
}
