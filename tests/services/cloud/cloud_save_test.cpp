/*
 * Plays out how one player's saves on several devices and on a server are brought together: which
 * one goes on, when he is asked, and what is kept of the other. A Device runs CloudSave and
 * Account against a MemoryBackend in simulated time; the tests change the game with Play or Watch
 * and move between devices with GoTo. Uploads proceed frame by frame, so checks follow a Run. The
 * number of rockets marks a save and tells which one has won, in memory and on the server.
 */
#include "device.h"
#include "foundation/version/application_version.h"

#include <doctest/doctest.h>

namespace Persistence = core::Persistence;

namespace {

// Makes the bytes that another device would have uploaded: a fresh model with this many rockets,
// as gzipped JSON. The version can be set because a save of a later one, such as 999.0.0, must be
// left alone.
std::string Packed(int rockets, const foundation::SemanticVersion& version = foundation::ApplicationVersion())
{
    core::GameSaveModel model;
    model.SetVersion(version);
    model.gameSessionModel.totalRocketsLaunched = rockets;
    return engine::Gzip(engine::ToJson(model));
}

} // namespace

TEST_CASE("what happens to the two saves of a player who signs in")
{
    enum class Local { New, Known, OfAnotherPlayer };
    enum class Cloud { None, Same, Older, Newer, Damaged, OfLaterVersion };
    // The order counts: the check of Uploaded() uses <= Takes for the two results after which this
    // device's own progress reaches the server.
    enum class Result { Uploads, Takes, Asks, Waits };
    struct Case {
        Local local;
        Cloud cloud;
        Result result;
    };
    for (const Case& test : {
             Case{Local::New, Cloud::None, Result::Uploads},
             Case{Local::New, Cloud::Same, Result::Takes}, // nothing has been played here
             Case{Local::New, Cloud::Damaged, Result::Waits},
             Case{Local::Known, Cloud::None, Result::Uploads},
             Case{Local::Known, Cloud::Same, Result::Uploads},
             Case{Local::Known, Cloud::Older, Result::Uploads},
             Case{Local::Known, Cloud::Newer, Result::Asks},
             Case{Local::Known, Cloud::Damaged, Result::Waits},
             Case{Local::Known, Cloud::OfLaterVersion, Result::Waits},
             Case{Local::OfAnotherPlayer, Cloud::None, Result::Uploads},
             Case{Local::OfAnotherPlayer, Cloud::Older, Result::Asks},
         }) {
        CAPTURE(static_cast<int>(test.local));
        CAPTURE(static_cast<int>(test.cloud));
        Device device;
        core::StorageMetadata known{"CloudSave_player1.json.gzip", device.server.now, device.server.now, {}};
        if (test.cloud != Cloud::None) {
            known =
                device.server.Store(CloudPath, test.cloud == Cloud::Damaged          ? "damaged"
                                               : test.cloud == Cloud::OfLaterVersion ? Packed(7, {999, 0, 0})
                                                                                     : Packed(7));
        }
        // The server's time stays and the remembered one moves. Remembering 5 seconds more than
        // the server has makes the cloud older, 5 less makes it newer; damaged and later saves
        // count as newer, too.
        known.updatedTime = known.updatedTime.AddSeconds(test.cloud == Cloud::Older  ? 5
                                                         : test.cloud == Cloud::Same ? 0
                                                                                     : -5);
        if (test.local == Local::OfAnotherPlayer) {
            known.name = "CloudSave_player9.json.gzip";
        }
        // The absence of this record is what makes a device new.
        if (test.local != Local::New) {
            Persistence::WriteMetadata(known);
        }
        device.Run(5);
        device.Play(3);
        device.Run(5);
        CHECK((device.cloud->Rival() != nullptr) == (test.result == Result::Asks));
        CHECK(device.questions == (test.result == Result::Asks ? 1 : 0));
        // Damaged bytes can't be unpacked. With Takes, the 7 rockets are loaded in the first Run
        // and the 3 played after it are uploaded over them; where the game asks or waits, the
        // server still has its 7.
        if (test.cloud != Cloud::Damaged) {
            CHECK(device.Uploaded() == (test.result <= Result::Takes ? 3
                                        : test.cloud == Cloud::None  ? 0
                                                                     : 7));
        }
        // A named backup has a path of its own, so it arrives even while the main save waits or a
        // question is open.
        device.cloud->Backup("HangarUnlock");
        device.Play(4);
        device.Run(1300);
        CHECK(device.server.objects.contains("user/player1/Backup_HangarUnlock_CloudSave_player1.json.gzip"));
    }
}

TEST_CASE("the save that the player keeps wins everywhere, and the other one is kept aside")
{
    for (const bool keepsRunning : {true, false}) {
        CAPTURE(keepsRunning);
        Device device;
        device.Run(5);
        device.server.Store(CloudPath, Packed(7));
        device.Play(3);
        device.Run(5);
        REQUIRE(device.cloud->Rival());
        CHECK(device.cloud->Rival()->model.gameSessionModel.totalRocketsLaunched == 7);

        keepsRunning ? device.cloud->KeepRunning() : device.cloud->KeepRival();
        device.Run(10);
        const int kept = keepsRunning ? 3 : 7;
        CHECK(Persistence::GetGameSession().totalRocketsLaunched == kept);
        CHECK(device.Uploaded() == kept);
        REQUIRE(device.server.objects.size() == 2);
        CHECK(RocketsIn(device.server.objects.begin()->second.bytes) == 10 - kept); // "Backup_…" comes first

        // A choice that lived in memory alone would bring the question back after this restart.
        device.Start();
        device.Play(11);
        device.Run(10);
        CHECK(device.questions == 1);
        CHECK(device.Uploaded() == 11);
    }
}

TEST_CASE("only two saves that both went on from their last common state need a choice")
{
    struct Case {
        int here;
        int there;
        int goesOn; // none when the player is asked
    };
    // All start from 5 rockets known to both sides. With 5 and 9 only the server went on, with 6
    // and 5 only the device did; 6 and 9 both differ from 5, so he is asked. Storing 5 again
    // changes the server's time but not the progress, which must not count as a step.
    for (const Case& test : {Case{5, 5, 5}, Case{5, 9, 9}, Case{6, 5, 6}, Case{6, 9, 0}}) {
        CAPTURE(test.here);
        CAPTURE(test.there);
        Device device;
        device.Play(5);
        device.Run(5);
        device.isOnline = false;
        device.Play(test.here);
        device.Run(5);
        device.server.Store(CloudPath, Packed(test.there));
        device.Start();
        device.isOnline = true;
        device.Run(5);
        CHECK(device.questions == (test.goesOn ? 0 : 1));
        CHECK(device.cloud->TakeNewsOfOtherDevice() == (test.goesOn == 9));
        if (test.goesOn) {
            CHECK(Persistence::GetGameSession().totalRocketsLaunched == test.goesOn);
            device.Play(10);
            device.Run(5);
            CHECK(device.Uploaded() == 10);
        }
    }
}

TEST_CASE(
    "a place that was bought on another device is kept, and so are a season's crews that were trained there")
{
    for (const bool isSeason : {true, false}) {
        CAPTURE(isSeason);
        Device device;
        device.Play(5);
        device.Run(5);
        core::GameSaveModel there;
        // This model has the same 5 rockets as the game here, so the hangar or the crews are the
        // sole difference. Comparing rockets alone would overlook them.
        REQUIRE(engine::FromJson(engine::Gunzip(Packed(5)), there));
        if (isSeason) {
            there.seasonEventModel.current->totalWorkAreaLevel = 40;
        } else {
            there.gameSessionModel.availableHangars.push_back(core::HangarId::SecondHangar);
        }
        device.server.Store(CloudPath, engine::Gzip(engine::ToJson(there)));
        device.Start();
        device.Run(5);
        CHECK(Persistence::GetSeasonEvent().current->totalWorkAreaLevel == (isSeason ? 40 : 0));
        CHECK(Persistence::GetGameSession().availableHangars.size() == (isSeason ? 1 : 2));
        CHECK(device.questions == 0);
    }
}

TEST_CASE("whoever is only behind isn't asked, though nobody told him that his last save arrived")
{
    for (const int there : {4, 9}) {
        CAPTURE(there);
        Device device;
        device.Play(3);
        device.Run(5);
        device.server.fault = MemoryBackend::Fault::LostAnswer;
        // calls is the number of the next call, so the upload of 4 is carried out but its answer
        // is dropped: the server has it, and the device doesn't know.
        device.server.faultAt = device.server.calls;
        device.Play(4);
        device.Run(3);
        REQUIRE(device.Uploaded() == 4);
        device.GoTo("tablet");
        CHECK(Persistence::GetGameSession().totalRocketsLaunched == 4);
        for (const int rockets : {there, there}) { // its own uploads don't push out what it goes on from
            device.Play(rockets);
            device.Run(5);
        }
        device.isOnline = there != 4; // else he plays on before he hears of the other device
        device.GoTo("");
        // With 4 the tablet has added nothing, so the 6 rockets played offline follow on from the
        // unconfirmed save. With 9 the device has already taken the tablet's save within GoTo and
        // plays on from it.
        device.Play(device.isOnline ? there : 6);
        device.isOnline = true;
        device.Run(5);
        CHECK(device.Uploaded() == (there == 4 ? 6 : there));
        CHECK(device.questions == 0);
    }
}

TEST_CASE("a game that is killed before another device's save is on its disk fetches that again")
{
    Device device;
    device.Play(3);
    device.Run(5);
    device.GoTo("tablet");
    device.GoTo("");
    device.Play(5);
    device.Run(5);
    device.isKilledInReload = true;
    device.GoTo("tablet");
    // An upload in this state must not leave a note that the tablet has the newest save. Its disk
    // still holds 3 rockets, and with such a note the restart wouldn't fetch the 5.
    device.cloud->Upload(true);
    device.Run(5);
    device.isKilledInReload = false;
    device.Start();
    device.Run(5);
    CHECK(Persistence::GetGameSession().totalRocketsLaunched == 5);
    CHECK(device.Uploaded() == 5);
}

TEST_CASE("a server that has lost its data sets nobody back to what an old device still has")
{
    for (const int old : {3, 4}) {
        CAPTURE(old);
        Device device;
        device.Play(3);
        device.Run(5);
        device.GoTo("tablet");
        device.Play(7);
        device.Run(5);
        device.server.objects.clear();
        // The devices share one secret, which the server no longer knows. With one entry in the
        // map the next sign-in makes player2, so the path changes as well. Uploaded() looks at
        // player1's path, hence the checks read the game in memory.
        device.server.players = {{"somebody else", "player1"}};
        device.GoTo("");
        // The old device brings 3, which the tablet has long gone past, or 4, a step of its own
        // from the common 3. Only the second makes the tablet's 7 a matter of choice.
        device.Play(old);
        device.Run(5);
        device.GoTo("tablet");
        CHECK(Persistence::GetGameSession().totalRocketsLaunched == 7);
        CHECK(device.questions == (old == 3 ? 0 : 1)); // where nothing was done there is nothing to choose
    }
}

TEST_CASE("after the server went back to an older copy, the device ahead wins, whoever comes first")
{
    for (const bool isBehindFirst : {true, false}) {
        CAPTURE(isBehindFirst);
        Device device;
        device.Play(3);
        device.Run(5);
        const auto copy = device.server.objects;
        device.Play(5);
        device.Run(5);
        device.GoTo("tablet");
        device.GoTo("");
        device.Play(7);
        device.Run(5);
        device.server.objects = copy;
        // The first device has 7 rockets, the tablet 5 and the server 3, with a time older than
        // both devices remember. If the tablet comes first, the 7 must still win on the next
        // visit. The minute of watching gives each visit something to upload.
        for (const char* next : {isBehindFirst ? "tablet" : "", "", "tablet", ""}) {
            device.GoTo(next);
            device.Watch(1);
            device.Run(5);
        }
        CHECK(Persistence::GetGameSession().totalRocketsLaunched == 7);
        CHECK(device.Uploaded() == 7);
        CHECK(device.questions == 0);
    }
}

TEST_CASE("hours of watching count where two saves differ")
{
    struct Case {
        int here; // rockets launched without a connection
        double watchedHere;
        int there;
        double watchedThere;
        int goesOn; // none when the player is asked
        double watched;
    };
    // Here is the tablet without a connection, there is the first device. In the fifth case 4
    // minutes there give way to a rocket here, and watched ends at 0; with 60 minutes, as in the
    // third, he is asked. The limit lies between the two.
    for (const Case& test : {
             Case{5, 1, 5, 60, 5, 60}, // nothing was done: the one that earned more
             Case{5, 60, 5, 1, 5, 60}, //
             Case{6, 0, 5, 60, 0, 0},  // something was done here, an hour passed there
             Case{5, 60, 6, 0, 0, 0},  //
             Case{6, 0, 5, 4, 6, 0},   // nobody misses some minutes
             Case{5, 4, 6, 0, 6, 0},   //
             Case{6, 60, 5, 0, 6, 60}, //
             Case{5, 0, 6, 60, 6, 60}, //
         }) {
        CAPTURE(test.here);
        CAPTURE(test.watchedHere);
        Device device;
        device.Play(5);
        device.Run(5);
        device.GoTo("tablet");
        device.isOnline = false;
        device.Play(test.here);
        device.Watch(test.watchedHere);
        // No frame runs between this and the change of device, so the tablet's progress stays
        // unsent while the first device uploads its own.
        device.isOnline = true;
        device.GoTo("");
        device.Play(test.there);
        device.Watch(test.watchedThere);
        device.Run(5);
        device.GoTo("tablet");
        CHECK(device.questions == (test.goesOn ? 0 : 1));
        if (test.goesOn) {
            CHECK(Persistence::GetGameSession().totalRocketsLaunched == test.goesOn);
            CHECK(device.MinutesWatched() == test.watched);
        }
    }
}

TEST_CASE("what is done before the server has answered leads to no question, unless it would be missed")
{
    enum class Deed { Upgrade, Rocket, Purchase };
    for (const Deed deed : {Deed::Upgrade, Deed::Rocket, Deed::Purchase}) {
        for (const bool isAheadThere : {false, true}) {
            CAPTURE(static_cast<int>(deed));
            CAPTURE(isAheadThere);
            Device device;
            device.Play(5);
            device.Run(5);
            device.GoTo("tablet");
            device.GoTo("");
            device.Play(isAheadThere ? 9 : 5);
            device.Run(5);
            // The steps of GoTo by hand, since GoTo would run 5 seconds and let the server answer.
            // A single frame isn't enough for that, so the deed falls into the gap.
            engine::Files().Wait();
            engine::SetDataFolder(device.folder.path / "tablet");
            device.Start();
            device.Run(0.5);
            core::AnalyticsModel& done = Persistence::GetAnalytics();
            done.workstationLevelSum += deed == Deed::Upgrade;
            done.iapBought += deed == Deed::Purchase;
            device.Play(deed == Deed::Rocket ? 6 : 5);
            device.Run(5);
            // An upgrade gives way to the 9 rockets without a question and is kept as a second
            // object. A rocket or a purchase would be missed, so he is asked. Where the other
            // device isn't ahead, the deed simply goes on.
            const bool isReplaced = isAheadThere && deed == Deed::Upgrade;
            CHECK(device.questions == (isAheadThere && !isReplaced));
            CHECK((Persistence::GetGameSession().totalRocketsLaunched == 9) == isReplaced);
            CHECK(device.server.objects.size() == (isReplaced ? 2 : 1)); // what gave way is kept beside
        }
    }
}

TEST_CASE("whoever signs out stays so, and finds his save when he comes back")
{
    Device device;
    device.Play(3);
    device.Run(5);
    const auto player = device.account->Id();
    device.world->Routines().Start(nullptr, device.account->SignOut());
    // 1300 seconds leave ample time for an ordinary upload. The restart after the first pass lets
    // the second one prove that the sign-out is remembered.
    for (const int rockets : {4, 5}) {
        device.Play(rockets);
        device.Run(1300);
        CHECK(device.Uploaded() == 3);
        CHECK(device.account->CurrentState() == services::User::State::SignedOut);
        device.Start();
    }
    device.account->SetAutoSignIn(true);
    device.Run(0.5);
    // The answer to the sign-in comes after this. Applied then, it would sign him in against his
    // will.
    device.world->Routines().Start(nullptr, device.account->SignOut()); // before the server has answered
    device.Run(5);
    CHECK(device.account->CurrentState() == services::User::State::SignedOut);

    device.account->SetAutoSignIn(true);
    device.cloud->Upload(true);
    device.Run(20);
    CHECK(device.account->Id() == player);
    CHECK(device.Uploaded() == 5);
    CHECK(device.questions == 0);
}

TEST_CASE("a save that was given up arrives before anything is written over it, however long that takes")
{
    for (const bool restarts : {false, true}) {
        CAPTURE(restarts);
        Device device;
        device.Run(5);
        device.server.Store(CloudPath, Packed(77));
        device.Play(3);
        device.Run(5);
        CHECK_FALSE(device.cloud->KeptAt());
        device.server.isDown = true;
        // Keeping the 3 rockets gives up the 77. While the server is down they can't be put aside,
        // so KeptAt reports no time and the main path may not be written.
        device.cloud->KeepRunning();
        device.Run(3000);
        CHECK(device.cloud->CurrentTrouble() == services::CloudSave::Trouble::NoAnswer);
        CHECK_FALSE(device.cloud->KeptAt());
        if (restarts) {
            device.Start();
            device.Run(5);
        }
        device.Play(4);
        device.server.isDown = false;
        // Calls aren't counted while the server is down, so calls is still the number of the next
        // one. After a restart another call goes first, hence the 1.
        device.server.faultAt = device.server.calls + (restarts ? 1 : 0); // the first that tries to bring it
        device.Run(1);
        CHECK(device.Uploaded() == 77);
        device.Run(700);
        CHECK(device.questions == 1);
        CHECK(device.Uploaded() == 4);
        REQUIRE(device.server.objects.size() == 2);
        CHECK(RocketsIn(device.server.objects.begin()->second.bytes) == 77);
        CHECK(device.cloud->KeptAt() == device.server.now);
        CHECK(device.cloud->CurrentTrouble() == services::CloudSave::Trouble::None);
    }
}

TEST_CASE("two saves given up in one moment both arrive, and the last one stays on the device, too")
{
    Device device;
    device.isOnline = false;
    services::GivenUpSaves saves;
    // Both are added without a frame in between, so names made from the time alone would be the
    // same, and the 5 would be written over.
    for (const int rockets : {5, 8}) {
        Persistence::GetGameSession().totalRocketsLaunched = rockets;
        saves.Add("player1", *Persistence::SaveFile());
    }
    engine::Files().Wait();
    device.Start(); // finds them
    device.isOnline = true;
    device.Run(5);
    std::vector<int> arrived;
    // The map goes by path, so this also shows that the names sort in the order of giving up and
    // that nothing else was uploaded.
    for (const auto& [path, object] : device.server.objects) {
        arrived.push_back(RocketsIn(object.bytes));
    }
    CHECK(arrived == std::vector{5, 8});
    core::GameSaveFile kept;
    const auto text = engine::ReadFile(device.folder.save.string() + ".givenUp");
    REQUIRE(engine::FromJson(text.value_or(""), kept));
    CHECK(kept.model.gameSessionModel.totalRocketsLaunched == 8);
}

TEST_CASE("a cut connection neither loses progress nor asks about the player's own game")
{
    for (const auto fault : {MemoryBackend::Fault::NoConnection, MemoryBackend::Fault::LostAnswer}) {
        // Cuts one of the first six calls in each run; with two faults, and with or without a
        // restart, that makes 24 runs.
        for (int call = 0; call < 6; ++call) {
            for (const bool restarts : {false, true}) {
                CAPTURE(static_cast<int>(fault));
                CAPTURE(call);
                CAPTURE(restarts);
                Device device;
                device.server.fault = fault;
                device.server.faultAt = call;
                device.Play(1);
                device.Run(5);
                device.Play(2);
                device.Run(3);
                // The upload of 2 may have arrived without an answer. The restarted game then
                // finds a save on the server that it has no record of, and has to recognise it as
                // its own.
                if (restarts) {
                    device.Start();
                }
                device.Play(3);
                device.Run(60);
                CHECK(device.questions == 0);
                CHECK(device.Uploaded() == 3);
            }
        }
    }
}

TEST_CASE("whoever takes another account can go back to his own, and to each its own game")
{
    Device device;
    device.server.functions["takeAccount"] = [](const std::string&) {
        return R"({"result":{"secret":")" + std::string(64, 'a') + R"("}})";
    };
    // Entered before the first frame, so the device's own sign-in becomes player2. Uploaded()
    // reads player1's path and would tell nothing here, which is why rockets() reads the running
    // game.
    device.server.players[std::string(64, 'a')] = "player7";
    device.server.Store("user/player7/CloudSave_player7.json.gzip", Packed(50));
    device.Play(3);
    device.Run(5);
    CHECK_FALSE(device.account->HasEarlier());
    const auto rockets = [] { return Persistence::GetGameSession().totalRocketsLaunched; };
    services::Backend::Outcome outcome{};
    device.world->Routines().Start(nullptr, device.account->TakeWord("word", outcome));
    device.Run(5);
    CHECK(outcome == services::Backend::Outcome::Done);
    CHECK(rockets() == 50);
    device.Play(51);
    device.Run(5);
    for (const int expected : {3, 51}) { // there and back again
        REQUIRE(device.account->HasEarlier());
        device.world->Routines().Start(nullptr, device.account->ReturnToEarlier(outcome));
        device.Run(5);
        CHECK(rockets() == expected);
    }
    CHECK(device.questions == 0);
}

TEST_CASE("another device's newer save is never written over")
{
    Device device;
    device.Play(1);
    device.Run(5);
    REQUIRE(device.Uploaded() == 1);
    // This moves the stored time on, so an upload that still expects the time of the first save is
    // refused as Changed.
    device.server.Store(CloudPath, Packed(50));
    device.Play(2);
    device.Run(10);
    CHECK(device.Uploaded() == 50);
    REQUIRE(device.cloud->Rival());
    // While he thinks about it, the other device plays on: he is asked again.
    device.server.Store(CloudPath, Packed(60));
    device.cloud->KeepRunning();
    device.Run(10);
    CHECK(device.Uploaded() == 60);
    CHECK(device.questions == 2);
}

TEST_CASE("without a connection nothing is asked, and ordinary uploads are rare")
{
    Device device;
    device.isOnline = false;
    device.Run(1000);
    CHECK(device.server.calls == 0);
    device.isOnline = true;
    device.Play(1);
    device.Run(5);
    // 17 rounds of 10 seconds are 170 seconds in which the requests wait. The 20 after them bring
    // a single call that serves them all.
    const int calls = device.server.calls;
    for (int i = 0; i < 17; ++i) {
        device.cloud->Upload(false);
        device.Run(10);
    }
    CHECK(device.server.calls == calls);
    device.Run(20);
    CHECK(device.server.calls == calls + 1);
}

TEST_CASE("what has changed is sent without another frame once the game leaves the screen")
{
    Device device;
    device.Play(1);
    device.Run(5);
    Persistence::GetGameSession().totalRocketsLaunched = 2;
    Persistence::Flush();
    device.cloud->Upload(false);
    device.cloud->Hurry();
    // Poll drives the work without BeginFrame, Update or EndFrame, so the upload can't depend on
    // simulated seconds passing.
    for (int i = 0; i < 20; ++i) {
        engine::Files().Wait();
        device.world->Routines().Poll(device.work);
    }
    CHECK(device.Uploaded() == 2);
    CHECK_FALSE(device.cloud->IsBusy());
    // Killed there, it goes on without a question.
    device.Start();
    device.Play(3);
    device.Run(5);
    CHECK(device.questions == 0);
    CHECK(device.Uploaded() == 3);
}
