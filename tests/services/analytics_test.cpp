/*
 * Sends economy, production and ad events through the one AnalyticsManager and looks at both ends:
 * the lines in events.jsonl and the names handed to an OnSend subscriber. The fixture holds the
 * state that event values come from, such as the 7 rockets, so it stands before the first event is
 * sent. Two events fail on purpose while they are built, and the others have to come through in
 * order.
 */
#include "core/save/save_folder.h"
#include "economy/analytics.h"
#include "economy/game_fixture.h"
#include "engine/data/file.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/thread/main_thread.h"
#include "production/analytics.h"
#include "services/analytics/analytics_manager.h"
#include "services/analytics/events.h"
#include "services/play_statistics.h"

#include <doctest/doctest.h>

#include <stdexcept>

using namespace services;

TEST_CASE("Events are lines with their values in order; one that can't be built costs nothing else")
{
    const ExpectedErrors errors{"there is no hangar on screen", "An event was lost: expected by a test"};
    const SaveFolder folder;
    engine::World world;
    foundation::MainThread::Initialize();
    std::vector<std::string> elsewhere;
    const engine::Subscription destination = AnalyticsManager::Instance().OnSend.Subscribe(
        [&](const AnalyticsEvent& event) { elsewhere.push_back(event.name); });
    {
        GameFixture game;
        game.Put(&game.statistics);
        game.sessionModel.totalRocketsLaunched = 7;
        economy::Analytics::HardCurrencySpent(economy::HardCurrencySpentSource::Payload,
                                              5); // no hangar is on screen
        economy::Analytics::HardCurrencyEarned(economy::CurrencyEarnSource::Minigame, 2);
        // 3 of 7 is 42.857 percent, expected below as 42, so it is cut off and not rounded. {1, 2}
        // becomes the hangar id P1H2.
        production::Analytics::ResearchBought({1, 2}, core::ResearchId(3), 3, 7, core::CurrencyType::Soft);
        Analytics::AdsWatched(5);
        AnalyticsManager::Instance().SendSafeEvent([] { throw std::runtime_error("expected by a test"); });
    }
    // An absent file reads as an empty string, which passes the first check but fails those after
    // it.
    const std::string lines = engine::ReadFile(folder.path / "events.jsonl").value_or("");
    CHECK(lines.find("HardCurrencySpent") == std::string::npos);
    CHECK(
        lines.find(
            R"("rockets_launched":"7","hc_source":"Minigame","hc_current":"0","hc_earned":"2","user_id":"")") !=
        std::string::npos);
    CHECK(lines.find(R"("hangar_id":"P1H2")") != std::string::npos);
    CHECK(lines.find(R"("percentage_bought":"42")") != std::string::npos);
    CHECK(lines.find(R"({"event":"AdsWatched5",)") != std::string::npos);
    // The failed spend event is absent, yet its companion spend_virtual_currency went out.
    CHECK(elsewhere == std::vector<std::string>{"spend_virtual_currency", "HardCurrencyEarned",
                                                "earn_virtual_currency", "ResearchBought", "AdsWatched5"});
    foundation::MainThread::Destroy();
}
