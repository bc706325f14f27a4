/*
 * Feeds events through AnalyticsManager to an EventSender, reads back what a MemoryBackend
 * received, and then checks the labels that ProfileOf derives from play counts. The sender runs as
 * a routine of the World, so it gets on only while the world is stepped. The steps of the first
 * case share one queue, one clock and one server, so each of them depends on what the steps before
 * it left behind.
 */
#include "cloud/memory_backend.h"
#include "core/save/analytics_model.h"
#include "core/save/save_folder.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "services/analytics/event_sender.h"
#include "services/analytics/player_profile.h"
#include "services/play_statistics.h"

#include <doctest/doctest.h>

using namespace services;

TEST_CASE(
    "events reach the server in order, many at a time, also after a silence, without the player's folders")
{
    const SaveFolder folder;
    engine::World world;
    MemoryBackend server;
    std::vector<std::vector<std::string>> calls;
    // Each call adds one inner list, so the outer size counts the batches and the inner size the
    // events with a "value" in one batch.
    server.functions["putEvents"] = [&calls](const std::string& parameters) {
        auto& events = calls.emplace_back();
        engine::JsonDocument(parameters).Root().Find("events", [&events](const engine::JsonValue& list) {
            list.ForEachElement([&events](const engine::JsonValue& event) {
                event.Find("value", [&events](const auto& value) { events.emplace_back(value.Text()); });
            });
        });
        return "{}";
    };
    Account account(server, folder.path / "account.key");
    EventSender sender(server, account);
    world.Routines().Start(nullptr, sender.Run());
    const auto send = [](std::string_view name, const std::string& value) {
        AnalyticsManager::Instance().OnSend({std::string(name), engine::UtcNow(), {{"value", value}}});
    };
    const auto run = [&world](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            world.Step(1);
        }
    };
    const auto signIn = [&] {
        const auto signing = world.Routines().Start(nullptr, account.SignIn());
        while (signing.IsRunning()) {
            run(1);
        }
    };
    signIn();

    server.isDown = true;
    // An absolute path to a .json file shrinks to the file's name, any other absolute path to
    // nothing, and the relative assets/a.json stays.
    send("LogException",
         "No assets/a.json, [/home/anna/my games/b c.json], [/home/anna.b] or [/data/d.json]");
    for (int i = 0; i < 250; ++i) {
        send("Test", std::to_string(i));
    }
    // The limit counts letters, not bytes: 99 and two make 101, so one é goes, and the other keeps
    // both of its bytes.
    send("Test", std::string(99, 'a') + "éé");
    run(10);
    server.isDown = false;
    // 1 + 250 + 1 events have waited. The first batch takes 200 of them, and the other 52 stay
    // until Hurry.
    run(650);
    REQUIRE(calls.size() == 1);
    CHECK(calls[0].size() == 200);
    CHECK(calls[0][0] == "No assets/a.json, [b c.json], [] or [d.json]");
    CHECK(calls[0][1] == "0");
    sender.Hurry();
    run(3);
    REQUIRE(calls.size() == 2);
    CHECK(calls[1].size() == 52);
    CHECK(calls[1].back() == std::string(99, 'a') + "é"); // a hundred letters, whole ones

    // The next session sends what this one could not; but nothing is tried for ever.
    for (const int refusals : {1, 2}) {
        // With one refusal the event goes out after the next sign-in, so "1" arrives first. With
        // two it is given up, and "later" is the first to arrive.
        server.refusals = refusals;
        calls.clear();
        send("Test", std::to_string(refusals));
        for (int i = 0; i < 2; ++i) {
            run(70);
            CHECK(account.CurrentState() == (i < refusals ? User::State::SignedOut : User::State::SignedIn));
            signIn();
        }
        send("Test", "later");
        run(70);
        CHECK(calls.front().front() == (refusals == 1 ? "1" : "later"));
    }
}

TEST_CASE("a player's kind follows what he has done")
{
    // The middle rows stand on both sides of a border: 19 rockets are still casual and 20 are
    // midcore, just as 4 items and 5 differ.
    for (const auto& [rockets, ads, items, kind, adKind, shopKind] :
         {std::tuple(0, 0, 0, "newbie_player", "ad_none", "shop_none"),
          std::tuple(19, 19, 4, "casual_player", "ad_minnow", "shop_minnow"),
          std::tuple(20, 20, 5, "midcore_player", "ad_dolphin", "shop_dolphin"),
          std::tuple(5000, 1000, 50, "hardcore_player", "ad_cthulhu", "shop_kraken")}) {
        core::AnalyticsModel statistics;
        statistics.totalAdsWatched = ads;
        statistics.itemsBought = items;
        const PlayerProfile profile = ProfileOf(statistics, rockets);
        CHECK(profile[0].second == kind);
        CHECK(profile[1].second == adKind);
        CHECK(profile[2].second == shopKind);
        CHECK(profile[3].second == "False");
    }
}
