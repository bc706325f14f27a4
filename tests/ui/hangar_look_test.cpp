/*
 * Looks at the hangar late in the game and checks what is in sight: prices, the payload, news,
 * lights and the visitor's bubble. Much of it settles only while frames are drawn, so the tests
 * alternate between commands that move the time and Look, which draws. Where things are is read
 * from the described interface, and the lights from the render list.
 */
#include "boosts/actors/instant_boost_manager.h"
#include "engine/render/render_list.h"
#include "engine/render/sprite.h"
#include "engine/ui/inspect.h"
#include "ui/hud/persistent_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

#include <algorithm>

namespace {

struct LateHangar : ScreenPlayer {
    LateHangar() { Do({"option SkipMissions 8", "option UnlockAllHangars"}); }
    /// Until what moves only before somebody's eyes has found its place.
    void Look()
    {
        // Draws and steps in turn, since a step without a drawn frame leaves some things where
        // they were. The last drawing makes places and sprites match the last step.
        for (int frame = 0; frame < 2; ++frame) {
            game.World().Present();
            game.Command("advance 0.4");
        }
        game.World().Present();
    }
    static bool SeesNews()
    {
        const auto news = engine::ui::FindAll("MissionToast");
        // The toast may exist while it is fully transparent, so finding it isn't enough.
        return !news.empty() && news.front()->rect->Alpha() > 0;
    }
};

} // namespace

TEST_CASE_FIXTURE(LateHangar, "The payload's price hides no price of the tower, wherever the player looks")
{
    for (int crew = 0; crew < 6; ++crew) {
        // Coins are given anew before each of the six purchases, so that none fails for lack of
        // them.
        Do({"option Coins 1e30", "tap WorkAreaUI/Locked"});
    }
    int both = 0;
    for (int look = 0; look < 16; ++look) {
        // Each round moves the view by 130, and sixteen rounds by 2080 at most, more than the 1920
        // of the screen's height.
        game.Command("drag 900 900 900 770 0.3");
        Look();
        const auto price = engine::ui::Describe(*engine::ui::FindAll("WorkAreaUI/Locked").at(0)).place;
        const auto payload = engine::ui::Describe(*engine::ui::FindAll("PayloadUI").at(0)).place;
        CAPTURE(look);
        CHECK(price.Shared(payload).IsEmpty());
        both += price.min.y > 0 && price.max.y < 1920 ? 1 : 0;
    }
    // Areas that are never on screen together would pass the check above for nothing; the price
    // must have been fully visible in at least six looks.
    CHECK(both > 5);
}

TEST_CASE_FIXTURE(LateHangar,
                  "A rocket that lacks only its payload asks for it at once, wherever the player looks")
{
    const auto isInSight = [this] {
        Look();
        // The payload's panel exists in either case; when it isn't wanted, it stands beyond the
        // left edge.
        return engine::ui::Describe(*engine::ui::FindAll("PayloadUI").at(0)).place.min.x > 0;
    };
    Do({"option SkipMissions 1", "advance 2"});
    CHECK_FALSE(isInSight());
    Do({"option AdvanceObjective 1e99"}); // as after an absence, whose coins have been paid before
    CHECK(isInSight());
}

TEST_CASE_FIXTURE(LateHangar, "News wait while a finished rocket stands there, but not on the map")
{
    Do({"option OpenAllFloors", "option SkipCurrentObjective"});
    // The objective skipped first may lead to the payload's, which then has to be skipped too
    // before the rocket can launch.
    if (Sees("PayloadUI")) {
        Do({"option SkipCurrentObjective"});
    }
    Do({"advance 1"});
    REQUIRE(Sees("ObjectiveManagerUI/Launch"));
    // Six seconds in small steps, so that even a toast that comes and goes is noticed.
    for (int i = 0; i < 12; ++i) {
        game.Command("advance 0.5");
        CHECK_FALSE(SeesNews());
    }
    Do({"tap Footer/Map/Tab", "advance 0.5"});
    CHECK(SeesNews());
}

TEST_CASE_FIXTURE(LateHangar,
                  "Every open storey glows while a leader's skill is at work, and none afterwards")
{
    const auto lights = [] {
        // Hidden lights stay in the list, so they are told apart by their flag.
        return std::ranges::count_if(engine::RenderList::Of<engine::Sprite>(), [](const auto* sprite) {
            return sprite->Owner().Name() == "SkillLight" && sprite->visible;
        });
    };
    // The way to a leader at work: enough cards, unlocking, the end of the celebration, assigning,
    // and back to the hangar. The pauses let each page be ready for the next tap.
    Do({"option OpenAllFloors", "option AddItem super_worker_01 12", "advance 0.5",
        "tap ReadySign/ReadyToJoin", "advance 0.5", "tap SelectedCard/Unlock", "advance 8",
        "tap LeaderLevelUp/TouchArea", "advance 0.5", "tap SelectedCard/Assign", "advance 1",
        "tap Footer/Leaders/Return"});
    Look();
    CHECK(lights() == 0);
    Do({"option Boost"});
    Look();
    Do({"advance 2"});
    Look();
    CHECK(lights() > 8);
    // The skill ends while no frame is drawn, so its lights must be out at the next look without
    // having faded before anyone's eyes.
    Do({"advance 60"}); // nobody sees it fade
    Look();
    CHECK(lights() == 0);
}

TEST_CASE_FIXTURE(LateHangar, "Nobody sees a bubble without its dog, not even between two frames")
{
    Do({"option BringDog"});
    REQUIRE(Sees("visitor_bubble"));
    core::Get<boosts::InstantBoostManager>().Visitor()->Owner().Destroy();
    // Shorter than a frame of a sixtieth of a second: the bubble may still exist here but must not
    // be visible. It is gone for good after the longer step below.
    game.Command("advance 0.01");
    game.Command("tree");
    CHECK_FALSE(Sees("visitor_bubble"));
    game.Command("advance 0.1");
    CHECK_FALSE(ui::PersistentUI::Current()->Body().Child("visitor_bubble"));
}

TEST_CASE_FIXTURE(LateHangar, "A tap on the bubble over the dog is a tap on him")
{
    Do({"option BringDog", "advance 5"});
    // The bubble follows the dog, so it needs drawn frames to be in its place before the tap.
    Look();
    Do({"tap visitor_bubble/Bubble"});
    CHECK(Sees("instant_boost"));
}
