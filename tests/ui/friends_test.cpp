/*
 * Plays the friends' pages in a running game whose server never answers. The friends come from a
 * cache file written before the game starts, so ladder, profiles and map have people to show
 * without a connection. Most cases tap their way through the interface and compare texts; the
 * launch count is set directly in the session's model. One case runs without any server address,
 * and there the entrances to these pages must be missing.
 */
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "engine/data/file.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "production/mission/mission_events.h"
#include "screens/universe_map/universe_map.h"
#include "services/people/people.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

#include <chrono>
#include <thread>

using engine::ui::FindActive;
using engine::ui::TextOn;

namespace {

// One line of the cache. The name also serves as the id and goes into the JSON unescaped, so names
// must differ within a test and contain no quotes. A test sets only what it is about.
struct Friend {
    std::string name;
    int rockets = 1;
    int planet = 0;
    int hangar = 0;
    int coins = 1;
};

// Has met friends whom his device still knows; the server can't be reached.
struct Sociable {
    explicit Sociable(const std::vector<Friend>& friends, int launches, bool hasJoined = true)
        : folder(), game((Remember(friends, hasJoined), folder.path), "http://127.0.0.1:9")
    {
        game.Load();
        core::GameSession::Current()->Model().totalRocketsLaunched = launches;
        game.Command("advance 1");
    }
    void Remember(const std::vector<Friend>& friends, bool hasJoined) const
    {
        std::string all;
        for (const Friend& each : friends) {
            // Doubled braces are literal ones for fmt. The first placeholder is the comma between
            // friends, empty for the first, so that the list stays valid JSON for none, one or
            // many.
            all += fmt::format(
                R"({}{{"id":"{}","name":"{}","version":1,"lastUpdated":{{"value":5274066434427387904}},"progress":{{)"
                R"("lifetimeSoftCurrency":{{"decimalValue":{},"powerValue":0}},"hangarMax":{{"planet":{},"hangar":{}}},)"
                R"("rocketsLaunched":{},"portraitId":"profile_icon_01"}}}})",
                all.empty() ? "" : ",", each.name, each.name, each.coins, each.planet, each.hangar,
                each.rockets);
        }
        engine::WriteFile(folder.path / "socialCache.json",
                          fmt::format(R"({{"hasJoined":{},"name":"Kim","friends":[{}]}})", hasJoined, all));
    }
    void Tap(const std::string& what)
    {
        game.Command("tap " + what);
        // Leaves time for the page to open or close, then draws it, so that the next look finds it
        // in its place.
        game.Command("advance 0.6");
        game.World().Present();
    }
    static bool Sees(const std::string& path) { return !engine::ui::FindAll(path).empty(); }
    static std::string Text(const std::string& path) { return TextOn(FindActive(path)); }

    SaveFolder folder;
    RunningGame game;
};

} // namespace

TEST_CASE("The ladder shows the first twenty, and the player wherever he stands")
{
    std::vector<Friend> friends;
    for (int i = 0; i < 25; ++i) {
        // F0 has 100 rockets, F1 has 99, and so on down to F24 with 76.
        friends.push_back({.name = fmt::format("F{}", i), .rockets = 100 - i});
    }
    Sociable player(friends, 78); // as many as F22, who was there first
    player.Tap("Header/Social");
    CHECK(player.Sees("Profile/ChangePortrait")); // his own
    player.Tap("FriendsUI/FriendsTab");
    CHECK(player.Text("FriendsUI/First/Name") == "F0");
    CHECK(player.Text("FriendsUI/Third/Name") == "F2");
    // The first three have places of their own, so the rungs run from 4 to 20: 17 of them, the
    // last with number 20.
    CHECK(engine::ui::FindAll("Rungs/Number").size() == 17);
    CHECK(player.Text("Rungs/Number[17]") == "20");
    // F22 has 100 - 22 = 78 rockets too and keeps his place in a tie. So 23 friends, F0 to F22,
    // stand before the player.
    CHECK(player.Text("FriendsUI/Mine/Number") == "24");
    CHECK(player.Text("FriendsUI/Mine/Next") == "One more rocket, and you pass F22!");
    CHECK(player.Text("Rungs/Location") == "Cobalt Bay");
    player.Tap("FriendsUI/SeasonTab");
    CHECK(player.Text("Rungs/Location") == "Season station");

    // A tie again, now with F1: F0 and F1 stay ahead and the player comes third. He fills one of
    // the twenty places himself, so the rungs stay 17.
    core::GameSession::Current()->Model().totalRocketsLaunched = 99;
    player.Tap("FriendsUI/FriendsTab");
    CHECK(player.Text("FriendsUI/Third/Name") == "You");
    CHECK(engine::ui::FindAll("Rungs/Number").size() == 17);
}

TEST_CASE("A friend is met from the ladder, and the way leads back there")
{
    Sociable player({{.name = "Mia", .rockets = 9}, {.name = "Theo", .rockets = 5, .planet = 77}}, 1);
    player.Tap("Header/Social");
    player.Tap("FriendsUI/FriendsTab");
    player.Tap("FriendsUI/Second");
    CHECK(player.Text("Profile/Name") == "Theo");
    // There is no world for planet 77, so the place stays unknown and there is nothing to visit.
    CHECK(player.Text("Profile/Location") == "???");
    CHECK_FALSE(player.Sees("Profile/Visit"));
    // The profile's own button leads back to the ladder, where the next friend can be tapped; the
    // back command further down leaves the page altogether.
    player.Tap("Profile/Back");
    player.Tap("FriendsUI/First");
    player.game.Command("back");
    player.game.Command("advance 0.6");
    CHECK_FALSE(player.Sees("FriendsUI"));
    player.Tap("Header/Social");
    player.Tap("FriendsUI/FriendsTab");
    player.Tap("FriendsUI/First");
    player.Tap("Profile/Visit"); // he is where the player is
    CHECK_FALSE(player.Sees("FriendsUI"));
    CHECK(player.Text("P0H0/Friends/First/Name") == "Mia");
    // Mia alone has a face on the map; Theo's planet isn't on it.
    CHECK(engine::ui::FindAll("UniverseUI/Face").size() == 1);
}

TEST_CASE("The player chooses his portrait in his profile")
{
    Sociable player({}, 1);
    player.Tap("Header/Social");
    player.Tap("Profile/ChangePortrait");
    player.Tap("PortraitsUI/profile_icon_02");
    CHECK(core::Get<services::People>().Me().progress.portraitId == "profile_icon_02");
    CHECK(player.Sees("profile_icon_02/Chosen"));
    // Choosing one portrait must take the mark from the others.
    CHECK_FALSE(player.Sees("profile_icon_00/Chosen"));
}

TEST_CASE("Whoever hasn't joined is asked for a name and a word")
{
    Sociable player({}, 1, false);
    player.Tap("Header/Settings");
    player.Tap("SettingsUI/Friends");
    player.Tap("FriendsUI/Join/Join"); // leads to what is missing
    player.game.Command("type Kim");
    // The same button is pressed three times: it asks for the name, then for the word, and only
    // with both does it send.
    player.Tap("FriendsUI/Join/Join");
    player.game.Command("type Mooncake");
    player.Tap("FriendsUI/Join/Join");
    // The refusal is a real one, which takes its own time.
    for (int i = 0; i < 1000 && player.Text("FriendsUI/Problem").empty(); ++i) {
        player.game.Command("advance 0.1");
        // The advance moves only the game's clock, while the connection fails in real time. A
        // thousand rounds of 10 milliseconds give it at least ten seconds; the loop ends as soon
        // as a problem is shown.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    CHECK(player.Text("FriendsUI/Problem") == "No answer from out there. Please try again in a moment.");
    // A refusal must not cost the player what he has typed.
    CHECK(player.Text("FriendsUI/FirstName") == "Kim");
}

TEST_CASE("The friends' page opens by itself after every fourth launch, four times")
{
    Sociable player({}, 4, false);
    core::Get<tutorial::TutorialManager>().SkipTo(core::TutorialStepId::FacebookInvite);
    // Reports a launch with the given total, says whether the page came up, and closes it again,
    // so that the next call starts without it.
    const auto opensAfter = [&player](int launches) {
        core::GameSession::Current()->Model().totalRocketsLaunched = launches;
        core::Get<production::MissionEvents>().OnMissionStart();
        player.game.Command("advance 5");
        // The guide may have something to say first, and his talk has to be tapped away.
        if (player.Sees("Guide/Talk")) {
            player.Tap("Talk/Anywhere");
        }
        const bool isOpen = player.Sees("FriendsUI/Close");
        if (isOpen) {
            player.Tap("FriendsUI/Close");
        }
        return isOpen;
    };
    for (const int launches : {5, 8, 12, 16}) {
        CHECK(opensAfter(launches));
        // The next launch must stay quiet, or the page would come after every one.
        CHECK_FALSE(opensAfter(launches + 1));
    }
    // 20 would be next after 8, 12 and 16, but the four openings are used up.
    CHECK_FALSE(opensAfter(20));
}

TEST_CASE("Without a server nothing speaks of friends")
{
    const SaveFolder folder;
    // Built without the second argument, the server's address, which is why Sociable can't be used
    // here.
    RunningGame game(folder.path);
    game.Load();
    game.Command("advance 1");
    CHECK(engine::ui::FindAll("Header/Social").empty());
    game.Command("tap Header/Settings");
    game.Command("advance 1");
    CHECK(engine::ui::FindAll("SettingsUI/Friends").empty());
}

TEST_CASE("Friends stand at their worlds, and the nearest one behind the clouds looks out")
{
    Sociable player({{.name = "Far", .planet = 1, .hangar = 1},
                     {.name = "Near", .planet = 0, .hangar = 2},
                     {.name = "Poor", .coins = 1},
                     {.name = "Rich", .coins = 9},
                     {.name = "Lost", .planet = 77}},
                    1);
    player.Tap("Footer/Map/Tab");
    // Near is on the player's own planet and Far on the next one, so Near is the first beyond the
    // clouds. Lost has no world on the map.
    CHECK(player.Text("FriendBeyond") == "Near");
    // The stack spreads out first, and closes by itself.
    player.Tap("P0H0/Friends/First");
    // Rich and Poor share the first hangar with equal rockets; the coins, 9 against 1, put Rich on
    // top.
    CHECK(player.Text("P0H0/Friends/First/Name") == "Rich");
    player.Tap("P0H0/Friends/Second");
    CHECK(player.Text("Profile/Name") == "Poor");
    player.game.Command("back");
    // Nobody touches the stack meanwhile; the names vanish as it closes.
    player.game.Command("advance 7");
    CHECK_FALSE(player.Sees("P0H0/Friends/First/Name"));

    // The clouds part, and there he is.
    core::GameSession::Current()->Model().totalRocketsLaunched = 1000;
    economy::Player::Current().softCurrencyWallet.EarnSilent(foundation::Number(1, 20),
                                                             economy::CurrencyEarnSource::Hack);
    // With the second hangar unlocked, Near no longer counts as beyond, and Far is the next in
    // line.
    core::Get<ui::UniverseMap>().UnlockHangar(core::HangarId::SecondHangar);
    player.game.Command("advance 20");
    CHECK(player.Text("FriendBeyond") == "Far");
}
