/*
 * Follows remote values from the text that a service delivers to the objects that the game reads,
 * and on to missions and screens that depend on them. RemoteConfigObjects are registered under
 * their keys, and a refresh asks for the text of each key. The RemoteConfigManager fetches,
 * activates and applies, here with a scripted service, while ServerRemoteConfig is tested alone
 * with its files. The rule behind most cases is that bad or missing news must not spoil a value
 * that works.
 */
#include "cloud/memory_backend.h"
#include "core/save/save_folder.h"
#include "economy/balance/game_balance.h"
#include "economy/remote_settings.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "services/remote_config/remote_config_manager.h"
#include "services/remote_config/server_remote_config.h"
#include "services/spare/remote_game_object.h"

#include <doctest/doctest.h>

#include <algorithm>

using namespace services;
using foundation::Number;
using FetchResult = IRemoteConfigService::FetchResult;

namespace {

// A service that follows a script. Its state lives outside because the manager owns the service,
// and fetched values stay in stored until Activate copies them to active.
struct FakeService final : IRemoteConfigService {
    struct State {
        std::map<std::string, std::string, std::less<>> stored, active;
        std::vector<FetchResult> answers;
        std::function<void()> onFetch = [] {};
        int fetches = 0;
    };
    State& state;

    explicit FakeService(State& shared) : state(shared) {}
    bool IsAvailable() const override { return true; }
    void Fetch(std::function<void(FetchResult)> done) override
    {
        // Answers are used up in order, and at() throws if there are more fetches than the test
        // has foreseen.
        const FetchResult answer = state.answers.at(state.fetches++);
        if (answer == FetchResult::Success) {
            state.onFetch();
        }
        done(answer);
    }
    void Activate() override { state.active = state.stored; }
    std::optional<std::string> RemoteValue(std::string_view key) const override
    {
        const auto found = state.active.find(key);
        return found == state.active.end() ? std::nullopt : std::optional(found->second);
    }
    void SetDefaults(const std::map<std::string, std::string>&) override {}
};

void Run(engine::World& world, double seconds)
{
    for (int i = 0; i < seconds * 10; ++i) {
        world.BeginFrame(0.1);
        world.Update();
        world.EndFrame();
    }
}

} // namespace

TEST_CASE("remote texts become values, and unreadable ones change nothing")
{
    const ExpectedErrors errors{"testNumber stays as it is", "testRecord stays as it is",
                                "testShare stays as it is",  "testList stays as it is",
                                "testFactor stays as it is", "testOffer stays as it is"};
    RemoteConfigObject<int> number("testNumber", 3);
    RemoteConfigObject<bool> flag("testFlag");
    RemoteConfigObject<core::SerializableCurrency> record("testRecord", {core::CurrencyType::Hard, 30});
    RemoteConfigObject<float> share("testShare", 0.5f);
    RemoteConfigObject<economy::GameBalanceRemoteConfig> list("testList", {{{"P1H0", 2}}});
    RemoteConfigObject<int> steady("testSteady", 1, RemoteRefresh::UntilFirstRead);
    RemoteConfigObject<float> factor("testFactor", 1.5f);
    RemoteConfigObject<core::SerializableOfferCurrency> offer("testOffer");
    std::map<std::string, std::string, std::less<>> texts;
    // A key without a text yields nullopt, which stands for a value that the server doesn't name.
    const auto refresh = [&] {
        RemoteConfigObjectBase::RefreshAll([&](std::string_view key) {
            return texts.contains(key) ? std::optional(texts.find(key)->second) : std::nullopt;
        });
    };

    texts = {
        {"testNumber", "7"}, {"testFlag", "True"}, {"testRecord", R"({"value":5})"}, {"testSteady", "2"}};
    refresh();
    CHECK(number.Value() == 7);
    CHECK(flag.Value());
    CHECK(record.Value().value == 5);
    // This read is what fixes the value: the 3 that comes next is no longer taken.
    CHECK(steady.Value() == 2);

    // Each of these is unreadable in its own way: a word, an empty text, half a record, infinity,
    // and 1e999, which is too large for a number. The old values stay, whether they came from the
    // server or from the code.
    texts = {
        {"testNumber", "many"}, {"testFlag", ""},
        {"testRecord", "{"},    {"testSteady", "3"},
        {"testFactor", "inf"},  {"testOffer", R"({"discount":Infinity})"},
        {"testShare", "inf"},   {"testList", R"({"entries":[{"hangarId":"P1H0","goalMultiplier":1e999}]})"}};
    refresh();
    CHECK(number.Value() == 7);
    CHECK(flag.Value());
    CHECK(record.Value().value == 5);
    CHECK(share.Value() == 0.5f);
    CHECK(list.Value().entries[0].goalMultiplier == 2);
    CHECK(factor.Value() == 1.5f);
    CHECK(offer.Value().discount == 0);
    CHECK(steady.Value() == 2); // was read, so it stays for this run
    // These can be read, but a value below zero is refused here just like an unreadable one.
    texts = {{"testNumber", "-1"}, {"testRecord", R"({"value":-5})"}, {"testShare", "-0.1"}};
    refresh();
    CHECK(number.Value() == 7);
    CHECK(record.Value().value == 5);
    CHECK(share.Value() == 0.5f);

    texts.clear(); // the server has taken them back
    // A missing text differs from a bad one: the values go back to the defaults in the code, 3 and
    // false.
    refresh();
    CHECK(number.Value() == 3);
    CHECK_FALSE(flag.Value());
    // The first object with this key is still alive, and a key can belong to only one.
    CHECK_THROWS(RemoteConfigObject<int>("testNumber", 1));
}

TEST_CASE("the values of the last run count until fresh ones arrive")
{
    engine::World world;
    RemoteConfigObject<int> value("testValue", 1);
    FakeService::State service;
    service.stored = {{"testValue", "2"}};
    service.answers = {FetchResult::Failure, FetchResult::Success};
    // Puts the 3 into stored alone, so the game can't see it before the manager activates it.
    service.onFetch = [&] { service.stored = {{"testValue", "3"}}; };
    bool isOnline = false;

    auto& manager = engine::Object::Create("Services").Add<RemoteConfigManager>();
    manager.Setup(std::make_unique<FakeService>(service), [&] { return isOnline; });
    int applied = 0;
    manager.OnFetchApplied.Always([&] { ++applied; });
    // There is no connection, yet the 2 that was stored earlier is applied at once.
    manager.FetchRemoteConfig();
    CHECK(value.Value() == 2);
    Run(world, 57);
    CHECK(service.fetches == 0);

    isOnline = true;
    // Joins the attempt that is already waiting instead of starting another, which would show as a
    // second fetch below.
    manager.FetchRemoteConfig(); // still at it
    Run(world, 5);
    CHECK(service.fetches == 1);
    CHECK_FALSE(manager.FetchSuccessfulDuringThisSession());
    Run(world, 5);
    // The first answer was a failure, and the manager has tried again by itself within these five
    // seconds.
    CHECK(service.fetches == 2);
    CHECK(manager.FetchSuccessfulDuringThisSession());
    CHECK(value.Value() == 3);
    // Once for the values of the last run and once for the fresh ones.
    CHECK(applied == 2);
}

TEST_CASE("what ships with the game holds for every key that the service doesn't name")
{
    const engine::World world;
    const RemoteConfigObject<int> shipped("testShipped", 1);
    const RemoteConfigObject<int> changed("testChanged", 1);
    FakeService::State service;
    service.stored = {{"testChanged", "3"}};
    auto& manager = engine::Object::Create("Services").Add<RemoteConfigManager>();
    // Each key takes the best source that names it: the service's 3 goes before the shipped 2, and
    // that goes before the 1 in the code.
    manager.Setup(std::make_unique<FakeService>(service), [] { return false; },
                  {{"testShipped", "2"}, {"testChanged", "2"}});
    manager.FetchRemoteConfig();
    CHECK(shipped.Value() == 2);
    CHECK(changed.Value() == 3);

    // Every shipped key has to belong to exactly one registered object.
    for (const auto& [key, text] : ReadShippedValues()) {
        CAPTURE(key); // a wrong one would change nothing, and nobody would notice
        CHECK(std::ranges::count(RemoteConfigObjectBase::All(), key, &RemoteConfigObjectBase::Key) == 1);
    }
}

TEST_CASE("the server's values outlive its silence, and those of the device come first")
{
    const SaveFolder folder;
    engine::World world;
    MemoryBackend server;
    const auto kept = folder.path / "kept.json";
    const auto own = folder.path / "own.json";
    std::optional<ServerRemoteConfig> config;
    const auto fetch = [&] {
        // A new object each time, as after a restart, so older values can only come from the kept
        // file.
        config.emplace(server, kept, own);
        std::optional<FetchResult> result;
        config->Fetch([&result](FetchResult answer) { result = answer; });
        world.Step(0.1);
        world.Step(0.1);
        engine::Files().Wait();
        // Holds for broken answers and for a server that is down as well, since the kept values
        // still serve.
        CHECK(result == FetchResult::Success);
        config->Activate();
    };
    // Only what is inside "params" counts as a value. Texts lose their quotes, and numbers and
    // objects are handed over as JSON text.
    server.values = R"({"params":{"cap":300000,"list":{"ids":["a"]},"text":"7"},"masterKeyOnly":{}})";
    fetch();
    CHECK(config->RemoteValue("cap") == "300000");
    CHECK(config->RemoteValue("list") == R"({"ids":["a"]})");
    CHECK(config->RemoteValue("text") == "7");
    CHECK(config->RemoteValue("params") == std::nullopt);

    engine::WriteFile(own, R"({"text":"8"})");
    for (const char* answer : {"<html>", "{}", R"({"params":[]})", ""}) {
        server.values = answer;
        // The empty text at the end of the list marks the round in which the server can't be
        // reached at all.
        server.isDown = *answer == 0;
        fetch();
        CHECK(config->RemoteValue("cap") == "300000");
        CHECK(config->RemoteValue("text") == "8");
    }
}

TEST_CASE("remote changes touch the missions that they name")
{
    const ExpectedErrors errors{"A remote entry is ignored"};
    using namespace economy;
    const GameBaseValues hangar{.hangarId = "P1H0", .baseResourcesGoal = 1000};
    const GameCommonValues row{.multiplierResourcesGoal = 2, .multiplierUnlockCost = 0.5};
    auto& exact = RemoteSettings::GameBalance::RemoteOverrideBalance;
    auto& scale = RemoteSettings::GameBalance::RemoteBalance;
    // Of the entries for the same mission the 10 counts, neither the 0 before it nor the 99 after
    // it. The one with an unknown hangar is passed over.
    exact.SetValue({{{"nonsense", 1, 1, 1}, {"P1H0", 1, 0, 5}, {"P1H0", 1, 10, 5}, {"P1H0", 1, 99, 9}}});
    scale.SetValue({{{"P1H0", 3}}});

    const GameBalance first(row, hangar, nullptr, 0);
    const GameBalance second(row, hangar, &first, 1);
    const GameBalance third(row, hangar, &second, 2);
    CHECK(first.GetScienceGoal({}, {}) == Number(3000));
    CHECK(second.GetScienceGoal({}, {}) == Number(10));
    CHECK(second.GetUnlockCost({}, {}) == Number(5));
    // 1000 doubled twice and tripled by the remote factor. The 10 set for the second mission
    // doesn't carry over into the third.
    CHECK(third.GetScienceGoal({}, {}) == Number(12000));
    // Both settings are shared by the whole program and would otherwise change the missions of
    // later tests.
    exact.Reset();
    scale.Reset();
}

TEST_CASE("a screen changes its variant only while it is hidden")
{
    engine::World world;
    RemoteConfigObject<int> variant("testVariant", 1);
    engine::Event<> onFetchApplied;
    auto& screen = engine::Object::Create("Screen").Add<RemoteGameObject>();
    // Refused although the current variant 1 is in the table: an entry for 0 is required as well.
    CHECK_THROWS(screen.Setup({{1, "widgets/Badge"}}, variant, onFetchApplied));
    screen.Setup({{0, "widgets/Badge"}, {1, "widgets/Badge"}}, variant, onFetchApplied);
    int changes = 0;
    screen.OnInstanceChange.Always([&] { ++changes; });
    CHECK_FALSE(screen.Instance().IsActive());

    onFetchApplied.Raise();
    // The screen is hidden and could change, but its variant is still the same.
    CHECK(changes == 0);
    screen.Instance().SetActive(true);
    // The table has no 7, yet this counts as a change, which waits until the screen is hidden
    // again.
    variant.SetValue(7);
    onFetchApplied.Raise();
    Run(world, 1);
    CHECK(changes == 0);
    screen.Instance().SetActive(false);
    Run(world, 1);
    CHECK(changes == 1);
}
