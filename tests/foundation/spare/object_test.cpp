/*
 * Checks helpers that work over several frames or on scene objects: scene changes, pause notices,
 * rectangles, animations, textures, lazy values and scrolling. A case makes its own World, starts
 * a routine on the CoroutineRunner or adds a component, and then moves time on with Step. What
 * happened is read from a log or from the component's state, so the size and number of the steps
 * decide what may be expected.
 */
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/spare/animator_extensions.h"
#include "foundation/spare/colour_presets.h"
#include "foundation/spare/lazy_wrapper.h"
#include "foundation/spare/more_rects.h"
#include "foundation/spare/pause_notifier.h"
#include "foundation/spare/resources_database.h"
#include "foundation/spare/scene_utils.h"
#include "foundation/spare/scrolling_texture.h"
#include "foundation/test_providers.h"

#include <doctest/doctest.h>

#include <string>

using namespace foundation;

TEST_CASE("scenes change behind a black screen, which always opens again")
{
    const ExpectedErrors errors{"There is no scene \"Nowhere\"", "There is no scene Nowhere"};
    engine::World world;
    std::string log;
    const SceneFade fade = [&log](bool toBlack) { log += toBlack ? "black " : "clear "; };
    engine::SceneLoad::Define("Next",
                              {.preparation = {}, .build = [&log](engine::Object&) { log += "built "; }});
    // Filled by the callback below once loading starts, so that the case can ask at the end
    // whether it is done.
    std::shared_ptr<engine::SceneLoad> load;
    CoroutineRunner& runner = CoroutineRunner::Instance();
    runner.StartCoroutine(SceneUtils::LoadSceneAsync(
        "Next", [&load](auto started) { load = std::move(started); }, engine::SceneMode::Additive, fade));
    // One second in small steps leaves the fades and the loading frames enough to follow one
    // another.
    for (int i = 0; i < 10; ++i) {
        world.Step(0.1);
    }
    CHECK(log == "black clear built ");
    CHECK(load->IsDone());

    log.clear();
    runner.StartCoroutine(SceneUtils::LoadSceneAsync("Nowhere", {}, engine::SceneMode::Additive, fade));
    world.Step(0.3);
    // The screen is cleared although nothing was loaded; otherwise a wrong name would leave the
    // player in the dark.
    CHECK(log == "black clear ");
}

TEST_CASE("a return is told one frame late by the delayed notifier")
{
    engine::World world;
    std::string log;
    auto& notifier = engine::Object::Create("Notifier").Add<DelayedApplicationPauseNotifier>();
    const auto first = notifier.OnPause.Subscribe([&](bool paused) { log += paused ? "pause " : "resume "; });
    const auto second = notifier.OnLatePause.Subscribe([&](bool) { log += "late "; });
    notifier.ForcePause(true);
    notifier.ForcePause(false);
    // Both calls were made, but only the pause has been heard. The return waits for the next step,
    // and OnLatePause follows OnPause both times.
    CHECK(log == "pause late ");
    world.Step(0.1);
    CHECK(log == "pause late resume late ");
}

TEST_CASE("extents and random places of a rectangle")
{
    engine::World world;
    auto& rect = engine::ui::Rect::Create("Area");
    rect.SetSize({100, 50});
    rect.SetPivot({0.25f, 0.5f});
    const RectRelativeExtents extents = GetRelativeExtents(rect, true);
    // The pivot divides the size: 0.25 of 100 lies to the left and 75 to the right, and half of 50
    // lies above.
    CHECK(extents.Upper == 25);
    CHECK(extents.Left == 25);
    CHECK(extents.Right == 75);

    TestRandomProvider random;
    // A share of 1 gives the upper end of each range, so the places below are exact.
    random.value = 1;
    CHECK(GetRandomLocalPosition(rect, random) == glm::vec2(100, 50));
    CHECK(GetRandomAnchoredPosition(rect, {10, 40}, random) == glm::vec2(40, 0));
    // Screen multiplies what is missing from white: 1 - 0.5 * 0.5 = 0.75.
    CHECK(ColorUtils::Screen(0.5f, 0.5f) == 0.75f);
}

TEST_CASE("an animation is waited for on the layer that plays it")
{
    engine::World world;
    auto& animator = engine::Object::Create("Animated").Add<engine::Animator>();
    animator.AddState({.name = "Long", .length = 5});
    animator.AddState({.name = "Short", .length = 0.5f});
    animator.SetEnabled(false);
    // Short is played on layer 1. A wait that looked at another layer would see Long, which lasts
    // ten times as long.
    const engine::RoutineHandle playing =
        CoroutineRunner::Instance().StartCoroutine(PlayAndDisable(animator, "Short", 1));
    // No step has been made yet, so the animator is switched on as soon as the routine starts.
    CHECK(animator.IsEnabled());
    world.Step(0.4);
    CHECK(playing.IsRunning());
    world.Step(0.2);
    // Short ended within the step before, after 0.6 of its 0.5 seconds. One more step lets the
    // routine notice and finish.
    world.Step(0.1);
    CHECK_FALSE(playing.IsRunning());
    CHECK_FALSE(animator.IsEnabled());

    animator.SetEnabled(true);
    world.Step(1);
    ResetToFirstFrame(animator);
    // Long had reached a fifth of its length. After the reset this second must not move it on, so
    // its share stays 0.
    world.Step(1);
    CHECK(animator.CurrentState() == "Long");
    CHECK(animator.CurrentShare() == 0);
}

TEST_CASE("a pattern keeps its tiles square on a tall screen")
{
    engine::World world;
    // Made inactive, so that the scale and the aspect are in place before the fixer starts.
    engine::Object& object = engine::Object::Create("Backdrop", nullptr, false);
    const auto& renderer = object.Add<engine::ModelRenderer>();
    // Goes through Get because the reference above is const.
    object.Get<engine::ModelRenderer>()->pictureScale = {2, 2};
    object.Add<ScrollingTextureShaderAspectFixerRenderer>();
    // The aspect belongs to all cameras, so it is put back for the tests that follow.
    const float before = engine::Camera::Aspect();
    engine::Camera::SetAspect(0.5f);
    object.SetActive(true);
    engine::Camera::SetAspect(before);
    // Only the height changes: 2 divided by the aspect of 0.5 is 4.
    CHECK(renderer.pictureScale == glm::vec2(2, 4));

    object.Add<AnimUVOffset>();
    world.Step(5.5);
    world.Present();
    CHECK(renderer.pictureOffset.x == doctest::Approx(0.1)); // past the first picture
}

namespace {

// The file is looked for under the type's name, and there is none for this one. It has no fields
// to describe.
struct AbsentDatabase : ResourcesDatabase<AbsentDatabase> {
    static void Describe(auto&, auto&) {}
};

} // namespace

TEST_CASE("values and databases are made when they are first asked for")
{
    const ExpectedErrors errors{"AbsentDatabase.json: the file is missing"};
    int made = 0;
    const LazyWrapper<int> lazy([&made] { return ++made; });
    // Copied before the value exists, yet both share one result. Had each made its own, the second
    // would read 2.
    const LazyWrapper<int> copy = lazy;
    CHECK_FALSE(lazy.IsValueCreated());
    CHECK(copy.Value() == 1);
    CHECK(lazy.Value() == 1);
    // A missing file gives null and a logged error, not an exception.
    CHECK(AbsentDatabase::Instance() == nullptr);
}

TEST_CASE("smooth scrolling ends exactly at its target")
{
    engine::World world;
    auto& area = engine::ui::Rect::Create("View");
    area.SetSize({100, 100});
    engine::ui::Rect::Create("Content", &area.Owner()).SetSize({100, 500});
    auto& view = area.Owner().Add<engine::ui::ScrollView>();
    // A quarter of a second is no whole number of steps, so the last one overshoots and must still
    // land on 150 exactly. With zero seconds there is no duration to divide by.
    for (const double seconds : {0.25, 0.0}) {
        // Back to the top, or the second pass would start at its target.
        view.SetOffset({0, 0});
        CoroutineRunner::Instance().StartCoroutine(SmoothScrollRoutine(view, {0, 150}, seconds));
        for (int i = 0; i < 3; ++i) {
            world.Step(0.1);
        }
        CHECK(view.Offset().y == 150);
    }
}
