/*
 * Plays a friends list through from sign-in to restart, with a Device that joins a Circle, its
 * Account, a World and an in-memory server. Tests set the profile that the server answers with,
 * let time run in frames, and compare the friends by their rocket counts. Folder and server
 * outlive a restart while circle, account and world are built anew, so whatever is still known
 * after Start with the server down came from the cache file. The other cases cut connections, send
 * broken data and clean up names and numbers.
 */
#include "../../core/save/save_folder.h"
#include "../cloud/memory_backend.h"
#include "core/save/hangar_rules.h"
#include "engine/data/file_queue.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/routine/coroutine_runner.h"
#include "services/people/circle.h"
#include "services/people/from_others.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>

using foundation::Number;
using services::PlayerProgress;
using Outcome = services::Backend::Outcome;
using Names = std::vector<std::string>;

namespace {

/// A player's game on one device, as far as his friends are concerned, and the server that it talks to.
struct Device {
    SaveFolder folder;
    MemoryBackend server;
    // What the server puts into "result" for getProfile, joinFriends and leaveFriends alike. It is
    // read at each call, so a change counts from the next request on.
    std::string profile = R"({"joined":false})";
    std::optional<engine::World> world;
    std::optional<services::Account> account;
    std::optional<services::Circle> circle;
    bool isOnline = true;
    PlayerProgress progress;
    // When false, asking for the progress throws, which stands for a failure in the game itself.
    bool hasProgress = true;
    std::vector<int> achievements;
    std::vector<std::string> reports;
    // The largest number of server calls begun within a single frame of Run.
    int mostCallsAtOnce = 0;

    Device()
    {
        // These handlers hold this, so a Device has to stay where it was made.
        const auto answer = [this](const std::string&) { return R"({"result":)" + profile + "}"; };
        server.functions = {{"getProfile", answer}, {"joinFriends", answer}, {"leaveFriends", answer}};
        server.functions["getAchievements"] = [](const std::string&) {
            return R"({"result":[{"id":"f2","ids":[4,9]}]})";
        };
        for (const char* report : {"reportScore", "reportAchievement"}) {
            server.functions[report] = [this](const std::string& told) {
                reports.push_back(told);
                return "{}";
            };
        }
        Start();
    }
    // The circle's callbacks read progress and achievements, which are declared after it and would
    // otherwise be destroyed before it.
    ~Device() { circle.reset(); }

    void Start()
    {
        // The clock is taken over before the old world goes, so a restart goes on at the same
        // moment. Only the first start begins in 2030.
        const engine::DateTime now = world ? world->Time().UtcNow() : engine::DateTime(2030, 1, 1);
        // The circle goes first because it points to the account. The new ones are built the other
        // way round.
        circle.reset();
        account.reset();
        world.reset();
        world.emplace();
        world->Time().Simulate(now);
        account.emplace(server, folder.path / "account.key");
        circle.emplace(
            services::Circle::Surroundings{
                .isReady = [this] { return isOnline; },
                .progress =
                    [this] { return hasProgress ? progress : throw std::runtime_error("no progress"); },
                .achievements = [this] { return achievements; },
                .choosePortrait = [this](const std::string& id) { progress.portraitId = id; },
                .portraitFor = [](const std::string& id) { return id; }},
            folder.path / "socialCache.json", &server, &*account);
    }
    void SignIn()
    {
        account->Forget();
        world->Routines().Start(nullptr, account->SignIn());
        Run(10);
    }
    void Run(double seconds)
    {
        for (double time = 0; time < seconds; time += 0.1) {
            const int calls = server.calls;
            world->BeginFrame(0.1);
            world->Update();
            world->EndFrame();
            // Waiting for the file queue in every frame makes reads and writes finish at a fixed
            // frame instead of whenever the disk is ready.
            engine::Files().Wait();
            mostCallsAtOnce = std::max(mostCallsAtOnce, server.calls - calls);
        }
    }
    // Runs one of the circle's routines for ten seconds of game time and returns what it wrote. A
    // routine that writes nothing in that time leaves the zero value of Outcome.
    Outcome Do(engine::Routine (services::Circle::*work)(Outcome&))
    {
        Outcome outcome{};
        world->Routines().Start(nullptr, ((*circle).*work)(outcome));
        Run(10);
        return outcome;
    }

    /// Friends with as many rockets as their place in the list.
    void Meet(int count, int version = 1)
    {
        // Every friend gets the same version, so a higher one marks all of them as changed. Their
        // progress is stored again too, which overwrites an earlier Show.
        profile = R"({"joined":true,"firstName":"Anna","friends":[)";
        for (int i = 1; i <= count; ++i) {
            profile += fmt::format(R"({}{{"id":"f{}","firstName":"F{}","version":{}}})", i > 1 ? "," : "", i,
                                   i, version);
            Show(i, i);
        }
        // The list must close with exactly these two characters, since another test inserts more
        // friends just before them.
        profile += "]}";
    }
    void Show(int number, int rockets)
    {
        server.Store(fmt::format("socialUser/f{}.json.gzip", number),
                     engine::Gzip(engine::ToJson(PlayerProgress{.rocketsLaunched = rockets})));
    }
    // As f1 has one rocket, f2 two and so on, this one list shows who is there and in which order.
    std::vector<int> Rockets() const
    {
        std::vector<int> rockets;
        for (const services::Person& one : circle->Friends()) {
            rockets.push_back(one.progress.rocketsLaunched);
        }
        return rockets;
    }
};

} // namespace

TEST_CASE("friends appear in their order, a few at a time, and stay known without a connection")
{
    Device device;
    device.Meet(20);
    device.server.objects.erase("socialUser/f3.json.gzip"); // who has never shown anything
    device.SignIn();
    // More time than one sign-in gets, because twenty friends are fetched in portions.
    device.Run(10);
    std::vector<int> expected;
    for (int i = 1; i <= 20; ++i) {
        if (i != 3) {
            expected.push_back(i);
        }
    }
    CHECK(device.Rockets() == expected);
    CHECK(device.mostCallsAtOnce <= 8);
    CHECK(device.circle->HasJoined());
    CHECK(device.circle->Me().name == "Anna");
    // Index 1 is f2, the one friend that the getAchievements answer names.
    CHECK(device.circle->Friends()[1].achievements == std::vector{4, 9});

    device.server.isDown = true;
    device.Start();
    // No frame has run since the restart, so these friends were read while the circle was being
    // built.
    CHECK(device.Rockets() == expected);
    CHECK(device.Do(&services::Circle::Refresh) == Outcome::Failed);
    device.world->Time().Skip(9 * 86400);
    device.Start();
    CHECK(device.Rockets() == expected);
    // Nine days without news were fine, but nine and two are eleven, and by then the friends are
    // dropped while the membership stays.
    device.world->Time().Skip(2 * 86400);
    device.Start();
    CHECK(device.Rockets().empty()); // they may be anywhere by now
    CHECK(device.circle->HasJoined());
}

TEST_CASE("only what has changed is asked for and told")
{
    Device device;
    device.Meet(3);
    device.SignIn();
    int changes = 0;
    const auto subscription = device.circle->OnFriendsChange.Subscribe([&] { ++changes; });
    const int calls = device.server.calls;
    CHECK(device.Do(&services::Circle::Refresh) == Outcome::Done);
    // Two calls can't cover three friends' files, so unchanged versions aren't fetched again.
    CHECK(device.server.calls == calls + 2);
    CHECK(changes == 0);
    device.Meet(3, 2);
    // Must follow Meet, which has just put f2 back to two rockets. The new version is what makes
    // the circle look again.
    device.Show(2, 50);
    device.Do(&services::Circle::Refresh);
    CHECK(device.Rockets() == std::vector{1, 50, 3});
    CHECK(changes == 1);
    device.Meet(1, 2);
    device.Do(&services::Circle::Refresh);
    CHECK(device.Rockets() == std::vector{1});
    // One notice for each refresh that changed something, however many friends it touched: first
    // three new versions, now two friends gone.
    CHECK(changes == 2);
}

TEST_CASE("the player's own progress is told every five minutes, and only to friends")
{
    const ExpectedErrors errors{"[Friends] no progress"};
    Device device;
    device.progress = {.rocketsLaunched = 4, .workstationLevels = 70};
    device.achievements = {6, 7};
    device.SignIn();
    // Longer than the five minutes between two tellings, so the missing file is due to not having
    // joined and not to the time.
    device.Run(400);
    const std::string mine = "socialUser/player1.json.gzip";
    CHECK_FALSE(device.server.objects.contains(mine));

    // Joined, but without a single friend: the progress is told all the same.
    device.Meet(0);
    Outcome outcome{};
    device.world->Routines().Start(nullptr, device.circle->Join("Anna", "secret", outcome));
    device.Run(10);
    CHECK(outcome == Outcome::Done);
    const auto told = [&] {
        PlayerProgress progress;
        CHECK(engine::FromJson(engine::Gunzip(device.server.objects[mine].bytes), progress));
        return progress.rocketsLaunched;
    };
    CHECK(told() == 4);
    CHECK(device.reports == Names{R"({"board":"workstationLevels","score":70})", R"({"ids":[6,7]})"});

    device.progress.rocketsLaunched = 5;
    device.achievements.push_back(8);
    // Ten seconds went by in Join, and with these 280 the five minutes aren't over yet. The thirty
    // below complete them.
    device.Run(280);
    CHECK(told() == 4);
    device.server.functions.erase("reportAchievement"); // it doesn't arrive
    device.Run(30);
    CHECK(told() == 5);
    device.server.functions["reportAchievement"] = [&](const std::string& reached) {
        device.reports.push_back(reached);
        return "{}";
    };
    // The lost report is made up for in the next round, with the whole list of ids. The score is
    // still 70 and isn't told again, so three reports are all there are.
    device.Run(300);
    CHECK(device.reports.back() == R"({"ids":[6,7,8]})");
    CHECK(device.reports.size() == 3);

    device.progress.rocketsLaunched = 6;
    device.Run(70);
    CHECK(told() == 5);
    // Only 70 seconds of the five minutes have passed, and without this the 6 would have to wait
    // for the rest.
    device.circle->Hurry();
    device.Run(1);
    CHECK(told() == 6);

    device.hasProgress = false; // one failure doesn't end the telling
    device.Run(310);
    CHECK_FALSE(device.circle->IsTelling());
    device.hasProgress = true;
    device.progress.rocketsLaunched = 7;
    // After a failure the next try comes sooner than five minutes: 70 seconds are enough here.
    device.Run(70);
    CHECK(told() == 7);
}

TEST_CASE("whoever leaves, or signs in as somebody else, keeps nothing of his friends")
{
    enum Way { Leaves, IsAnother, IsAnotherUnheard };
    for (const Way way : {Leaves, IsAnother, IsAnotherUnheard}) {
        CAPTURE(way);
        Device device;
        device.Meet(4);
        device.SignIn();
        REQUIRE(device.Rockets().size() == 4);
        int told = 0;
        const auto subscription = device.circle->OnJoinedChange.Subscribe([&] { ++told; });
        device.profile = R"({"joined":false})";
        if (way == Leaves) {
            CHECK(device.Do(&services::Circle::Leave) == Outcome::Done);
        } else {
            // Without the key file the next sign-in yields another player.
            std::filesystem::remove(device.folder.path / "account.key");
            // Now no profile says that this player has no friends, so the change of account alone
            // has to clear them.
            if (way == IsAnotherUnheard) {
                device.server.functions.erase("getProfile");
            }
            device.SignIn();
        }
        CHECK(device.Rockets().empty());
        CHECK_FALSE(device.circle->HasJoined());
        CHECK(told == 1);
        device.server.isDown = true;
        device.Start();
        CHECK(device.Rockets().empty());
        // The names are written with a capital F and the ids with a small one, so this looks for a
        // friend's name left in the file.
        CHECK(engine::ReadFile(device.folder.path / "socialCache.json")->find("F1") == std::string::npos);
    }
}

TEST_CASE("a screen that closes doesn't undo what it has begun")
{
    Device device;
    device.SignIn();
    device.Meet(2);
    // Goes in right after the opening brace. The next Meet builds the profile anew without the
    // word, so the circle has to remember it.
    device.profile.insert(1, R"("word":"1234 5678 9012",)"); // only as he joins
    Outcome outcome{};
    auto screen = device.world->Routines().Start(nullptr, device.circle->Join("Anna", "1234", outcome));
    // Stops the routine that waits for Join, not the joining itself: the two friends still arrive.
    screen.Stop();
    device.Run(10);
    CHECK(device.Rockets().size() == 2);
    device.Meet(3);
    device.Do(&services::Circle::Refresh);
    CHECK(device.circle->Word() == "1234 5678 9012");
}

TEST_CASE("whatever the server or a friend sends, the rest of the friends is there")
{
    Device device;
    device.Meet(3);
    device.server.Store("socialUser/f2.json.gzip",
                        engine::Gzip(std::string(50 << 20, ' '))); // unpacks to too much
    // Three entries that have to be passed over: an id that is a path, a second f1, and the player
    // himself. Together with the unreadable f2 that leaves 1 and 3.
    device.profile.insert(device.profile.size() - 2, R"(,{"id":"../user/f1","firstName":"X","version":1},
        {"id":"f1","firstName":"Twice","version":1},{"id":"player1","firstName":"Me","version":1})");
    device.SignIn();
    CHECK(device.Rockets() == std::vector{1, 3});
    for (const std::string& odd :
         {std::string("{"), std::string(R"({"friends":7})"), std::string(1 << 20, ' ')}) {
        device.profile = odd;
        // A bad answer fails as a whole and leaves the known list as it was, instead of emptying
        // it.
        CHECK(device.Do(&services::Circle::Refresh) == Outcome::Failed);
        CHECK(device.Rockets() == std::vector{1, 3});
    }
    REQUIRE(device.account->CurrentState() == services::User::State::SignedIn);
}

TEST_CASE("a connection cut at any moment only delays friends")
{
    for (const auto fault : {MemoryBackend::Fault::NoConnection, MemoryBackend::Fault::LostAnswer}) {
        // Each round breaks another one of the first nine calls, on a fresh device, so that no
        // earlier recovery helps.
        for (int call = 1; call < 10; ++call) {
            CAPTURE(static_cast<int>(fault));
            CAPTURE(call);
            Device device;
            device.server.fault = fault;
            device.server.faultAt = call; // after the sign-in
            device.Meet(2);
            device.SignIn();
            // Enough for another round of the five-minute telling, in case the first one was the
            // call that broke.
            device.Run(400);
            CHECK(device.Rockets() == std::vector{1, 2});
            CHECK(device.server.objects.contains("socialUser/player1.json.gzip"));
        }
    }
}

TEST_CASE("names and numbers from others do no harm")
{
    // Pairs of what is sent and what is shown. Runs of spaces, the wide one included, become one,
    // the ends are trimmed, angle brackets and invisible characters vanish, and twenty letters are
    // the limit.
    const std::pair<std::string, std::string> names[] = {
        {"Anna", "Anna"},
        {"  あいこ \u3000 さん ", "あいこ さん"},
        {"<size=900>A", "size=900A"},
        {"A\nB\x01\u202E\u200B", "AB"},
        {"A\xC0\x8A\xFF\xE3\x81", "A"}, // a line break in disguise, and half a character
        {std::string(500, 'x'), std::string(20, 'x')},
        {"\u200B ", ""},
    };
    for (const auto& [given, shown] : names) {
        CAPTURE(given);
        CHECK(services::FromOthers::Name(given) == shown);
    }

    // The rules are shared by the whole program, so they are put back at the end of the test.
    // Until then the planets 0 to 2 exist, and 7 doesn't.
    core::Rules().exists = [](core::HangarId hangar) { return hangar.planet < 3; };
    const auto read = [](const std::string& json) {
        PlayerProgress progress;
        std::vector<std::string> oddities;
        // Fields that can't be read must not make the whole record fail. They are listed as
        // oddities and keep their defaults.
        CHECK(engine::FromJson(json, progress, nullptr, &oddities));
        return services::FromOthers::Progress(progress);
    };
    const PlayerProgress odd = read(R"({"production":{"decimalValue":"Infinity","powerValue":1},
        "lifetimeSoftCurrency":{"decimalValue":-5,"powerValue":2},"hangarMax":{"planet":-4,"hangar":2},
        "rocketsLaunched":-3,"researchCount":99999999999999,"portraitId":"../../keys","missionsCompleted":"many",
        "seasonStats":{"seasonId":"a/b","workstationLevels":2147483647}})");
    // Whatever isn't named here has to be back at its default. The research count is compared with
    // itself, as its exact value is left open and the next check only asks that it isn't negative.
    CHECK(odd == PlayerProgress{.hangarMax = core::HangarId::Invalid,
                                .researchCount = odd.researchCount,
                                .seasonStats = {"", 1'000'000'000}}); // there is room to count on
    CHECK(odd.researchCount >= 0);
    CHECK(read(R"({"hangarMax":{"planet":2,"hangar":1}})").hangarMax == core::HangarId(2, 1));
    CHECK(read(R"({"hangarMax":{"planet":7,"hangar":0}})").hangarMax == core::HangarId::Invalid);
    CHECK(read(R"({"hangarMax":{"planet":1000,"hangar":0}})").hangarMax == core::HangarId::Invalid);
    core::Rules() = {};
}
