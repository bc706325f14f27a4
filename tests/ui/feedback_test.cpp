/*
 * Tests the feedback layer on its own, from its template in a bare world, without a running game.
 * What is earned queues up in the reveal and moves on only when it is closed; particles report
 * each arrival and the stop through events. Pass moves the time in frames, so the delays between
 * calls decide what a Close does. The last case checks a badge's text by itself.
 */
#include "economy/game_context.h"
#include "engine/scene/world.h"
#include "engine/ui/picture.h"
#include "engine/ui/templates.h"
#include "expected_errors.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/widgets/notification_badge.h"

#include <doctest/doctest.h>

#include <stdexcept>
#include <string>

namespace {

struct Feedback {
    engine::World world;
    // Declared after the world, since the template's objects are created in it.
    ui::FeedbackManager& manager = *engine::ui::Templates::Make("ui/feedback").Get<ui::FeedbackManager>();

    void Pass(double seconds)
    {
        // Steps whole frames of a sixtieth of a second, so Pass(10) makes 600 steps; a started
        // frame counts as a full one.
        for (int frame = 0; frame < seconds * 60; ++frame) {
            world.Step(1.0 / 60);
        }
    }
};

} // namespace

TEST_CASE_FIXTURE(Feedback, "Everything earned is shown one by one, and what fails is skipped")
{
    const ExpectedErrors errors{"Failed to show what was earned: shop_worker_chest_00"};
    ui::ItemEarnedFeedback& reveal = manager.ItemEarned();
    // Throws the box's name as its message, which is how that name comes into the expected error
    // above.
    reveal.openLootBox = [](const std::string& box, const auto&) { throw std::invalid_argument(box); };
    const auto* text = manager.Owner().Child("ItemName")->Get<engine::ui::Text>();
    int depleted = 0;
    const engine::Subscription counting = reveal.OnPrizesDepleted.Subscribe([&] { ++depleted; });

    economy::Context().feedback->ShowCurrency({250, core::CurrencyType::Hard});
    reveal.ShowLootBox("shop_worker_chest_00", {});
    reveal.ShowMultiplier("InstantBoost", 2.5f);
    // Refused to the caller at once and not queued: just the currency, the chest and the
    // multiplier follow below.
    CHECK_THROWS(reveal.ShowCatalogItem("shop_worker_chest_00", 1));
    CHECK(text->Shown().find("250") != std::string::npos);

    Pass(0.9);
    reveal.Close(); // nobody taps away what he hasn't seen
    // The early Close is dropped and not remembered: even ten seconds later the 250 still stands
    // there and waits for a new one.
    Pass(10);
    CHECK(text->Shown().find("250") != std::string::npos);
    reveal.Close();
    Pass(1.2);
    // Dismisses the chest's announcement, which calls openLootBox. That throws, and the queue goes
    // on to the multiplier.
    reveal.Close();
    Pass(0.2);
    CHECK(text->Shown().find("2.5x") != std::string::npos);
    // The multiplier is still on show; the prizes count as depleted only after the last one is
    // closed.
    CHECK(depleted == 0);
    Pass(1);
    reveal.Close();
    Pass(0.2);
    CHECK(depleted == 1);
    CHECK_FALSE(reveal.IsVisible());
}

TEST_CASE_FIXTURE(Feedback, "A chest and cards are named before they open")
{
    ui::ItemEarnedFeedback& reveal = manager.ItemEarned();
    std::string opened;
    reveal.openLootBox = [&](const std::string& box, const auto&) { opened = box; };
    const auto* text = manager.Owner().Child("ItemName")->Get<engine::ui::Text>();
    reveal.ShowLootBox("shop_worker_chest_01", {});
    // The cards of all leaders are added up, 5 + 7 = 12, and announced as one box.
    reveal.ShowSuperWorkerAsLootBox({{"super_worker_01", 5, 5}, {"super_worker_02", 7, 7}});
    for (const auto& [name, box] : {std::pair{"Silver chest", "shop_worker_chest_01"},
                                    std::pair{"12 leader cards", "super_mission_chest_00"}}) {
        Pass(1.2);
        CHECK(text->Shown().find(name) != std::string::npos);
        // In the second round opened still holds the first box, so this shows that the next one
        // isn't opened before its turn.
        CHECK(opened != box);
        reveal.Close();
        Pass(0.1);
        CHECK(opened == box);
    }
}

TEST_CASE_FIXTURE(Feedback, "As many icons arrive as were announced")
{
    ui::UIFakeParticles& particles = manager.Particles(core::CurrencyType::Soft);
    engine::ui::Rect& icon = engine::ui::Rect::Create("Icon", &manager.Owner());
    icon.Owner().Add<engine::ui::Picture>().SetSource("coin");
    int arrived = 0;
    int stopped = 0;
    const engine::Subscription arriving =
        particles.OnParticleReachedDestination.Subscribe([&] { ++arrived; });
    const engine::Subscription stopping = particles.OnParticleStop.Subscribe([&] { ++stopped; });

    // Without a destination nothing can fly, and the 0 tells the caller not to wait for any
    // arrival.
    CHECK(particles.CreateAndPlay(10) == 0); // there is no counter yet
    particles.SetDestination(icon);
    int announced = particles.CreateAndPlay(150);
    // The return value is what really flies and not what was asked for. Whoever counts arrivals
    // must go by it, as the sums below do.
    CHECK(announced == ui::UIFakeParticles::MaximumParticles);
    Pass(0.7);
    // A second swarm starts 0.7 seconds after the first; neither may swallow the other's arrivals.
    announced += particles.CreateAndPlay(3);
    Pass(1.1);
    CHECK(arrived == announced);
    CHECK_FALSE(particles.IsPlaying());

    for (int swarm = 0; swarm < 4; ++swarm) {
        announced += particles.CreateAndPlay(80);
    }
    Pass(1.1); // however many they are
    CHECK(arrived == announced);

    particles.CreateAndPlay(40);
    Pass(0.6);
    manager.SetParticlesActive(false);
    // Icons that had landed before the stop count, those cut off don't, and they must not turn up
    // after the particles are allowed again.
    const int before = arrived;
    // Exactly one: the earlier swarms ran out by themselves without this event, which tells of a
    // flight cut short.
    CHECK(stopped == 1);
    CHECK(particles.CreateAndPlay(40) == 0);
    manager.SetParticlesActive(true);
    Pass(1.1);
    CHECK(arrived == before);
}

TEST_CASE("A badge counts to 99")
{
    const engine::World world;
    engine::Object& root = engine::ui::Templates::Make("widgets/CommandTab");
    auto& badge = *root.Find<ui::NotificationBadge>();
    const auto shown = [&](int count) {
        badge.SetBadgeCount(count);
        // The badge hides its whole object at 0, so the text is read only while that is active.
        return badge.Owner().IsActive() ? badge.Owner().Find<engine::ui::Text>()->Shown() : "hidden";
    };
    CHECK(shown(0) == "hidden");
    CHECK(shown(1) == "1");
    CHECK(shown(99) == "99");
    CHECK(shown(250) == "99+");
    // Hiding must be reversible, and the next count must replace the "99+".
    CHECK(shown(0) == "hidden");
    CHECK(shown(1) == "1");
}
