/*
 * Drives animators on a small stage, where one actor's marks and ended states are noted together
 * with the time at which they were heard. The tests step the world by hand, so these notes can be
 * compared as whole strings such as "spark 0.25". Other tests read the state straight after a
 * call, measure the height of a hand to see clips at work, or leap a month ahead to test
 * precision. The easing curves are tried alone, without a world.
 */
#include "engine/animation/easing.h"
#include "engine/render/animator.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/world.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

#include <string>
#include <vector>

using namespace engine;

namespace {

// Members are built from top to bottom: the world has to stand before Object::Create, which is
// handed none. The subscriptions come last and so go first, while the list they write to is still
// there.
struct Stage {
    World world;
    Object& actor = Object::Create("Actor");
    ModelRenderer& renderer = actor.Add<ModelRenderer>("worker");
    Animator& animator = actor.Add<Animator>();
    std::vector<std::string> heard;
    Subscription marks = animator.OnMark.Subscribe([this](const std::string& mark) { Note(mark); });
    Subscription ends =
        animator.OnEnd.Subscribe([this](const std::string& state) { Note(state + " ended"); });

    void Note(const std::string& what) { heard.push_back(what + fmt::format(" {:.2f}", Now())); }
    void Run(double seconds)
    {
        // The small tolerance keeps the number of steps right: ten times .1 adds up to slightly
        // less than 1, so without it Run(1) would take an eleventh step.
        for (double passed = 0; passed < seconds - 1e-9; passed += .1) {
            world.Step(.1);
        }
    }
};

} // namespace

TEST_CASE("an animator tells marks and ends on time, seen or not")
{
    Stage stage;
    stage.animator.AddState({.name = "Idle", .clip = "Idle", .loops = true});
    // The marks are given out of order on purpose, but must be heard by time. With steps of .1,
    // spark at .25 falls between two steps and still has to be told at .25, not at .3.
    stage.animator.AddState(
        {.name = "Hit", .length = .45f, .marks = {{.25f, "spark"}, {0, "swing"}}, .next = "Idle"});
    CHECK(stage.animator.CurrentState() == "Idle");

    stage.animator.Play("Hit");
    CHECK(stage.animator.CurrentLength() == doctest::Approx(.45));
    stage.Run(.2);
    // A restart here, at .2, would give a second swing and move the end to .65.
    stage.animator.Play("Hit"); // is playing already
    stage.Run(.5);
    CHECK(stage.heard == std::vector<std::string>{"swing 0.00", "spark 0.25", "Hit ended 0.45"});
    CHECK(stage.animator.CurrentState() == "Idle");

    SUBCASE("from the end, the marks before it are left out")
    {
        stage.heard.clear();
        // The share 1 is the very end, so the state ends inside this call, with the clock still at
        // .2 + .5 = .70.
        stage.animator.PlayFrom("Hit", 1);
        CHECK(stage.heard == std::vector<std::string>{"Hit ended 0.70"});
    }
    SUBCASE("time stands still while it is switched off")
    {
        stage.heard.clear();
        stage.animator.Play("Hit");
        stage.Run(.1);
        stage.actor.SetActive(false);
        stage.Run(1);
        stage.actor.SetActive(true);
        CHECK(stage.animator.CurrentShare() == doctest::Approx(.1 / .45));
        // Hit began at .70 and ran for .1 before its pause of 1 second. Spark comes .15 after the
        // return at 1.80, thus at 1.95, and the end .35 after it, at 2.15.
        stage.Run(.4);
        CHECK(stage.heard == std::vector<std::string>{"swing 0.70", "spark 1.95", "Hit ended 2.15"});
    }
    SUBCASE("a mark may lead on to another state")
    {
        stage.heard.clear();
        const Subscription leap = stage.animator.OnMark.Subscribe([&](const std::string& mark) {
            if (mark == "spark") {
                stage.animator.Play("Idle");
            }
        });
        stage.animator.Play("Hit");
        stage.Run(1);
        // Swing and spark are all that is heard: leaving Hit from inside its mark also drops its
        // end.
        CHECK(stage.heard.size() == 2);
        CHECK(stage.animator.CurrentState() == "Idle");
    }
}

TEST_CASE("an animator follows triggers and switches")
{
    Stage stage;
    stage.animator.AddState({.name = "Closed", .length = 1});
    stage.animator.AddState({.name = "Open", .length = 1});
    stage.animator.AddTransition({.parameter = "open", .to = "Open", .from = "Closed"});
    stage.animator.AddTransition({.parameter = "open", .to = "Closed", .from = "Open", .value = false});
    stage.animator.SetBool("open", true);
    // No step lies between the switch and the check, so SetBool itself has to carry out the
    // transition.
    CHECK(stage.animator.CurrentState() == "Open");
    stage.animator.SetBool("open", false);
    CHECK(stage.animator.CurrentState() == "Closed");
    stage.animator.SetTrigger("open");
    CHECK(stage.animator.CurrentState() == "Open");
}

TEST_CASE("clips move the parts of a model")
{
    Stage stage;
    // Column 3 of the matrix holds the node's place, so its y is the height.
    const auto height = [&](const char* node) { return stage.renderer.NodeMatrix(node)[3].y; };
    const float rest = height("HandL");
    stage.animator.Play("Commemoration");
    stage.Run(.3);
    const float up = height("HandL");
    CHECK(up > rest + .5f);

    stage.animator.CrossFade("Idle", .4f);
    // A cross-fade has to begin at the pose it leaves, so nothing may jump before the first step.
    // After .2 of its .4 seconds the hand must be between both poses.
    CHECK(height("HandL") == doctest::Approx(up).epsilon(.01));
    stage.Run(.2);
    CHECK(height("HandL") < up - .1f);
    CHECK(height("HandL") > rest + .1f);

    stage.animator.SetEnabled(false);
    const float frozen = height("HandL");
    stage.Run(.5);
    CHECK(height("HandL") == frozen);
}

TEST_CASE("a loop runs as smoothly after a month as at its beginning")
{
    Stage stage;
    stage.animator.AddState({.name = "Sway", .length = 1, .loops = true});
    // These are 2,592,000 seconds. A float of that size moves in steps of .25 and would lose the
    // .01 added next, so the time in the loop has to be kept more finely than that.
    stage.world.Step(30.0 * 24 * 60 * 60);
    const float before = stage.animator.CurrentShare();
    stage.world.Step(.01);
    CHECK(stage.animator.CurrentShare() - before == doctest::Approx(.01).epsilon(.0001));
    stage.animator.SetSpeed(2);
    stage.world.Step(.01);
    // The share has grown by .01 at normal speed and by .02 at double speed. The new speed must
    // not change what has already passed.
    CHECK(stage.animator.CurrentShare() - before == doctest::Approx(.03).epsilon(.0001));
}

TEST_CASE("a clip that is asked for on a hidden object plays once that is shown")
{
    World world;
    Object& actor = Object::Create("Actor", nullptr, false);
    actor.Add<ModelRenderer>("worker");
    auto& animator = actor.Add<Animator>();
    animator.Play("Walk");
    actor.SetActive(true);
    CHECK(animator.CurrentState() == "Walk");
    CHECK(animator.CurrentLength() > 0);
    CHECK(animator.IsPlaying());
}

TEST_CASE("every curve leads from 0 to 1")
{
    for (const Easing curve : {ease::Linear, ease::InQuad, ease::OutQuad, ease::InOutQuad, ease::InCubic,
                               ease::OutCubic, ease::InOutCubic, ease::InSine, ease::OutSine, ease::InOutSine,
                               ease::InBack, ease::OutBack, ease::InBounce, ease::OutBounce}) {
        CHECK(curve(0) == doctest::Approx(0));
        CHECK(curve(1) == doctest::Approx(1));
    }
    // This curve has to shoot past its goal on the way, so callers can't rely on values staying
    // within 0 and 1.
    CHECK(ease::OutBack(.6f) > 1);
}
