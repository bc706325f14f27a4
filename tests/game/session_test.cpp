/*
 * Drives a whole running game through text commands and checks what outlives reloads, moves
 * between hangars, failed saves and restarts. Each case makes its own save folder first and the
 * game on it second, so the game closes, and can still write, before its folder goes. A restart is
 * played by letting one game end its scope and making another on the same folder. Time passes only
 * as far as the commands push it, so a delayed effect needs an advance before its check. State is
 * read through accessors that need a loaded game.
 */
#include "core/game_info.h"
#include "core/save/game_save_file.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_of.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/data/assets.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "engine/ui/templates.h"
#include "expected_errors.h"
#include "foundation/version/application_version.h"
#include "game/migration/letters.h"
#include "game/running_game.h"
#include "production/crews/work_areas.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/research/research_set.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "screens/end_game/end_game_ui.h"

#include <doctest/doctest.h>
#include <malloc.h>

using core::HangarId;

namespace {

// Dereferences without a check, so a session must exist. The cases call it afresh after a reload
// instead of keeping the reference.
core::GameSession& Session()
{
    return *core::GameSession::Current();
}

core::ApplicationSession& Application()
{
    return *core::ApplicationSession::Current();
}

// Tells the hangar being played, which is not the same as the hangars the player owns.
HangarId Here()
{
    return core::HangarSession::Current()->Info().HangarId();
}

// Counts over every scene. The visitor raises the count and compares it in one expression, so it
// answers true for each object it is shown.
int CountObjects(const engine::World& world)
{
    int count = 0;
    for (const auto& scene : world.Scenes()) {
        scene->Visit([&](const engine::Object&) { return ++count > 0; });
    }
    return count;
}

// Counts the missions in all scenes, one for each built hangar. A result of 2 would mean that an
// old hangar stayed behind when the next was built.
int CountHangars(const engine::World& world)
{
    std::size_t count = 0;
    for (const auto& scene : world.Scenes()) {
        count += scene->FindAll<production::Mission>(false).size();
    }
    return static_cast<int>(count);
}

} // namespace

TEST_CASE("Reloading leaves nothing behind, however often")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    // Each reload gets time to happen before the next is asked for, because requests made without
    // a pause count as one. The long advance at the end lets delayed work finish, so that counts
    // are compared at rest.
    const auto reload = [&](int times) {
        for (int i = 0; i < times; ++i) {
            Application().Reload();
            game.Command("advance 1");
        }
        game.Command("advance 100"); // what was about to happen has happened
    };
    game.Load();
    // This has to come through all 55 reloads, which shows that they carry progress along and
    // don't merely start afresh.
    core::Get<economy::Player>().hardCurrencyWallet.Earn(7, economy::CurrencyEarnSource::Minigame);
    // The first five reloads set the baseline, so whatever is made once and then kept is already
    // counted. A single object left behind by each of the next 50 would raise the count by 50.
    reload(5);
    const int objects = CountObjects(game.World());
    const std::size_t routines = game.World().Routines().Count();
    // Bytes in use on the heap. The margin of 100,000 bytes below allows 2,000 for each of the 50
    // reloads.
    const auto memory = static_cast<double>(mallinfo2().uordblks);
    reload(50);
    CHECK(CountObjects(game.World()) == objects);
    CHECK(game.World().Routines().Count() == routines);
    CHECK(static_cast<double>(mallinfo2().uordblks) <
          memory + 100'000); // the heap keeps a little of what is freed
    CHECK(core::Get<economy::Player>().hardCurrencyWallet.Current() == 7);
}

TEST_CASE("One reload happens at a time, and a later save takes the place of an earlier one")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Command("advance 1");
    Application().Reload(); // while the first start is on its way
    game.Load();
    // A copy, because the save it comes from is replaced further down.
    const std::string player = core::Persistence::SaveFile()->model.id;

    const auto cloud = std::make_shared<core::GameSaveFile>();
    cloud->model.SetVersion(core::Persistence::SaveFile()->model.Version());
    cloud->model.gameSessionModel.totalRocketsLaunched = 3;
    // Three requests without an advance between them end in one reload. The cloud save displaces
    // the empty one, and the plain reload after it must not displace the cloud save, so 3 launches
    // are expected.
    Application().ReloadWithNewSave(nullptr);
    Application().ReloadWithNewSave(cloud);
    Application().Reload();
    game.Command("advance 2");
    CHECK(Session().Model().totalRocketsLaunched == 3);
    // Compares pointers: the game goes on with the very object it was handed, not with a copy.
    CHECK(core::Persistence::SaveFile() == cloud);
    CHECK(CountHangars(game.World()) == 1);

    // A null save means a new game: no launches and another id.
    Application().ReloadWithNewSave(nullptr);
    game.Command("advance 2");
    CHECK(Session().Model().totalRocketsLaunched == 0);
    CHECK(core::Persistence::SaveFile()->model.id != player);
}

TEST_CASE("The game is saved once whenever it leaves the screen")
{
    const SaveFolder folder;
    int saves = 0;
    // The upload helper serves as the counter of saves.
    core::Persistence::SetHelpers({.upload = [&](bool) { ++saves; }});
    {
        RunningGame game(folder.path);
        game.Load();
        // Saves made while loading don't count here.
        saves = 0;
        game.Command("away 60");
        CHECK(saves == 1);
        game.Command("advance 1");
    }
    // The second save comes from the game closing at the end of the scope above.
    CHECK(saves == 2);
    {
        // A game closed before it has loaded must write nothing, so the count stays at 2.
        const RunningGame closedWhileLoading(folder.path);
    }
    CHECK(saves == 2);
}

TEST_CASE("Who comes back in another part of the world finds its time")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    // In this notation the sign is turned round: JST-9 lies nine hours ahead of UTC, so 21 o'clock
    // there is 12 o'clock UTC. No tzset follows, because noticing the new zone on return is what
    // is tested.
    setenv("TZ", "JST-9", 1);
    game.Command("away 60");
    CHECK(engine::LocalNow().Hour() == 21);
    unsetenv("TZ");
    // Makes the C library drop the zone again, so that later cases don't inherit it.
    tzset();
}

TEST_CASE("What the player celebrates is saved at once, with all that it brings")
{
    const SaveFolder folder;
    std::vector<std::string> saves; // the last one comes when the game closes
    RunningGame game(folder.path);
    game.Load();
    economy::Player& player = economy::Player::Current();
    // The whole save model as text, so that two states can be compared at once.
    const auto record = [] { return engine::ToJson(core::Persistence::SaveFile()->model); };
    // Launches, money and water are provided beforehand, so that a feast doesn't fail for want of
    // means.
    Session().Model().totalRocketsLaunched = 20;
    player.softCurrencyWallet.EarnSilent(foundation::Number(1e30), economy::CurrencyEarnSource::Hack);
    player.artifactResourcesWallets.GetWallet(core::ArtifactResource::Water)
        .Earn(1000, economy::CurrencyEarnSource::Hack);
    // Set only after the preparations, so their saves aren't recorded. It takes down the model as
    // it stands at the moment of saving.
    core::Persistence::SetHelpers({.upload = [&](bool) { saves.push_back(record()); }});
    const std::pair<const char*, std::function<void()>> feasts[] = {
        {"a daily reward", [&] { player.rewards.ClaimDailyReward(); }},
        {"a new place", [] { Session().UnlockHangar(Session().NextHangarToUnlock()); }},
        {"a goal of supplies",
         [] {
             core::Get<progression::ArtifactObjectiveManager>().UpgradeResource(
                 core::ArtifactResource::Water);
         }},
        {"a research",
         [] {
             production::Hangar& hangar = production::Hangar::Current();
             hangar.researches->Upgrade(hangar.researches->Researches().front().Id());
         }},
    };
    for (const auto& [what, celebrate] : feasts) {
        CAPTURE(what);
        const std::string before = record();
        saves.clear();
        celebrate();
        // Must stop the case on failure, because saves[0] is read below.
        REQUIRE(saves.size() == 1);
        const bool hasBrought = record() != before;
        // Had the save come before the last of the gains, saves[0] would lack them and differ from
        // the state now. Comparing into a bool first keeps a failure from printing two entire
        // saves.
        const bool isAllSaved = record() == saves[0];
        CHECK(hasBrought);
        CHECK(isAllSaved);
    }
    // The save at closing is no longer recorded.
    core::Persistence::SetHelpers({});
}

TEST_CASE("Chests opened one after the other are saved together, a moment later")
{
    const SaveFolder folder;
    int saves = 0; // the last one comes when the game closes
    RunningGame game(folder.path);
    game.Load();
    game.Command("advance 2");
    core::Persistence::SetHelpers({.upload = [&saves](bool) { ++saves; }});
    economy::Inventory& inventory = economy::Player::Current().inventory;
    for (int chest = 0; chest < 3; ++chest) {
        inventory.OpenLootBox(inventory.Add(economy::ItemIds::Common00LootBox));
    }
    CHECK(saves == 0); // what they belong to may not be done yet
    // Enough time for the delayed save. Three chests must give 1 save, not 3.
    game.Command("advance 5");
    CHECK(saves == 1);
}

TEST_CASE("Whoever owns a place has launched the rockets for it")
{
    const SaveFolder folder;
    {
        RunningGame game(folder.path);
        game.Load();
        // Owns the second hangar with no launches, a state that the closing game writes down and
        // the next start has to mend.
        Session().Model().availableHangars = {HangarId::FirstHangar, HangarId::SecondHangar};
        Session().Model().totalRocketsLaunched = 0;
    }
    RunningGame game(folder.path);
    game.Load();
    // The expected number is read from the balance tables, so the case holds when they are
    // changed.
    CHECK(
        Session().Model().totalRocketsLaunched ==
        economy::BalanceOf(HangarId::SecondHangar).GetHangarBalance(HangarId::SecondHangar)->rocketsToUnlock);
}

TEST_CASE("An edited template goes onto the running game, whatever is open there")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    game.Command("advance 2");
    // Nothing has been edited yet, so the second call below has just the one change to find.
    engine::ui::Templates::ReloadEdited();
    const std::filesystem::path styles = engine::AssetPath("templates/styles.xml");
    const auto written = std::filesystem::last_write_time(styles);
    // Moving the file's time forward by a second passes for an edit without touching its contents.
    // The old time is put back afterwards.
    std::filesystem::last_write_time(styles, written + std::chrono::seconds(1));
    engine::ui::Templates::ReloadEdited(); // which dresses everything anew
    std::filesystem::last_write_time(styles, written);
    CHECK_NOTHROW(game.Command("advance 2"));
}

TEST_CASE("A save that the disk has refused is tried again soon")
{
    // Declared first and so destroyed last, which keeps it in place while the game closes.
    const ExpectedErrors errors{"[Save] Disk full"};
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    // /dev/full can be opened but refuses every write for lack of space. The link sits where the
    // save's temporary file belongs, so the save fails while writing.
    std::filesystem::create_symlink("/dev/full", engine::TemporaryPath(folder.save));
    CHECK_THROWS(game.Command("save"));
    game.Command("advance 20");
    CHECK_FALSE(core::Persistence::WaitForDisk());
}

TEST_CASE("The player moves between his hangars and is never left without one")
{
    const ExpectedErrors errors{"There is nothing to enter at P77H7", "P0H0 can't be built"};
    const SaveFolder folder;
    const HangarId second(0, 1);
    // Shows up as P77H7 in the expected error: the two numbers are the ones after P and H.
    const HangarId unknown(77, 7);
    {
        RunningGame game(folder.path);
        game.Load();
        CHECK(Here() == HangarId::FirstHangar);
        Session().ChangeGameContext(second);
        CHECK(Here() == HangarId::FirstHangar); // not his yet

        Session().Model().totalRocketsLaunched = 20;
        economy::NumberWallet& coins = core::Get<economy::Player>().softCurrencyWallet;
        const foundation::Number price = economy::BalanceOf(second).GetHangarBalance(second)->unlockCost;
        // The launches suffice but the money doesn't, so the unlock is refused.
        CHECK_FALSE(Session().UnlockHangar(second));
        coins.EarnSilent(price, economy::CurrencyEarnSource::Other);
        // Read after the price was earned and before it is spent, so the difference must be
        // exactly the price.
        const foundation::Number before = coins.Current();
        CHECK(Session().UnlockHangar(second));
        CHECK(coins.Current() == before - price);
        // Listed as owned, so that the move fails because there is nothing to enter and not for
        // want of ownership.
        Session().Model().availableHangars.push_back(unknown);
        Session().ChangeGameContext(second);
        CHECK(Here() == second);
        Session().ChangeGameContext(unknown);
        CHECK(Here() == second);

        // A reference into the model. The number has to be put back before the visits below, which
        // enter this hangar again.
        int& number = Session().Hangar(HangarId::FirstHangar)->Floors().front()->floorNumber;
        number = 100; // the tables know no such floor, so the hangar can't be built
        Session().ChangeGameContext(HangarId::FirstHangar);
        number = 0;
        CHECK(Here() == second);
        // A move that failed halfway must leave neither two hangars nor none, and time must run at
        // its normal pace again.
        CHECK(CountHangars(game.World()) == 1);
        game.Command("advance 12"); // until the deal of the moment has made its popup's cards
        CHECK(game.World().Time().Scale() == 1);

        const int objects = CountObjects(game.World());
        // The number of visits must be even. They start from the second hangar and alternate, so
        // the 20th ends there again and the same hangar is counted before and after.
        for (int visit = 0; visit < 20; ++visit) {
            Session().ChangeGameContext(Here() == second ? HangarId::FirstHangar : second);
            game.Command("advance 1");
        }
        CHECK(CountObjects(game.World()) == objects);
    }
    // Lets go of the save in memory, so that the next game has to read the file.
    core::Persistence::Unload();
    RunningGame game(folder.path);
    game.Load();
    CHECK(Here() == second);
}

TEST_CASE("Leaders change places, and whoever has to go without one stays with the player")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    const HangarId first = HangarId::FirstHangar;
    const HangarId second(0, 1);
    Session().Model().availableHangars.push_back(second);
    core::Get<economy::Player>().inventory.Add("super_worker_01");
    core::Get<economy::Player>().inventory.Add("super_worker_02");
    auto& leaders = core::Get<production::SuperWorkerManager>();
    // Asks the leader for his hangar, while the next helper asks the hangar for its leader. Both
    // sides have to agree after an exchange.
    const auto where = [&](const char* leader) { return leaders.GetSuperWorker(leader)->CurrentHangar(); };
    const auto who = [](HangarId hangar) {
        return production::Hangar::Of(*Session().Hangar(hangar)).SuperWorker().Id();
    };

    leaders.ChangeHangar("super_worker_01", first);
    // The newcomer has no hangar to give in exchange, so the first leader is left without one.
    leaders.ChangeHangar("super_worker_02", first);
    CHECK(where("super_worker_01") == HangarId::Invalid);
    leaders.ChangeHangar("super_worker_01", second);
    // Here both have a hangar, so they swap: 01 leaves the second for the first.
    leaders.ChangeHangar("super_worker_02", second);
    CHECK(where("super_worker_01") == first);
    CHECK(who(first) == "super_worker_01");
    CHECK(who(second) == "super_worker_02");

    // Who comes back to the hangar on screen in exchange goes on with the rest that an earlier run began.
    leaders.ChangeHangar("super_worker_01", second);
    production::SuperWorkerItemReference(
        core::Get<economy::Player>().inventory.FindByItemId("super_worker_01"))
        .SetCooldownEndTime(engine::UtcNow().AddSeconds(5));
    bool isReady = false;
    // Registered while 01 is still in the other hangar. The next exchange brings him on screen,
    // and advancing 7 passes the end of his rest, 5 seconds away.
    leaders.GetSuperWorker("super_worker_01")->BoostManager().OnCooldownEnd.Always([&] { isReady = true; });
    leaders.ChangeHangar("super_worker_02", second);
    game.Command("advance 7");
    CHECK(isReady);
    // Whoever is swapped in ends his boost on time, also one from before the game was closed.
    leaders.GetSuperWorker("super_worker_02")->BoostManager().TriggerBoost();
    Application().Reload();
    game.Command("advance 2");
    // Fetched anew, because the reference above dates from before the reload.
    core::Get<production::SuperWorkerManager>().ChangeHangar("super_worker_01", second);
    REQUIRE(who(first) == "super_worker_02");
    const auto& boost = core::Get<production::Mission>().deliverer->WorkAreaBoost();
    // Without this, the check that the boost has ended would also pass if it had never begun.
    CHECK(boost.IsAnyActive());
    game.Command("advance 600");
    CHECK_FALSE(boost.IsAnyActive());
}

TEST_CASE("A launch whose rewards were never seen shows them at the next start")
{
    const SaveFolder folder;
    {
        RunningGame game(folder.path);
        game.Load();
        core::GameInfo& hangar = core::HangarSession::Current()->Info();
        hangar.UpdateLastVisitedDate();
        // Leaves the game right after a launch, with its rewards uncollected and the launch not
        // yet counted.
        hangar.CurrentObjective()->state = core::ObjectiveStateEnum::MissionEndObjectiveState;
        Session().Model().endGameModel = {.hardCurrencyEarned = 2, .collectedRewards = false};
    }
    core::Persistence::Unload();
    RunningGame game(folder.path);
    game.Load();
    CHECK(Session().Model().totalRocketsLaunched == 1);
    // Taken before the rewards are closed, so the last check shows that closing them doesn't raise
    // the level again. The launch likewise must stay counted once.
    const int level = core::HangarSession::Current()->Info().Level();
    ui::EndGameUI& rewards = ui::EndGameUI::Get();
    CHECK(rewards.IsOpen());
    game.Command("advance 20");
    rewards.Close();
    game.Command("advance 20");
    CHECK(Session().Model().endGameModel.collectedRewards);
    CHECK(Session().Model().totalRocketsLaunched == 1);
    CHECK(core::HangarSession::Current()->Info().Level() == level);
}

TEST_CASE("When the game can't be built from its save, the player chooses, and the save waits")
{
    const ExpectedErrors errors{"The game can't be built from its save"};
    const SaveFolder folder;
    std::filesystem::create_directories(folder.save); // stands for a file that the disk doesn't give out
    RunningGame game(folder.path);
    // Advances instead of loading, since this start can't finish.
    game.Command("advance 4");
    game.Command("tap StartFailed/TryAgain");
    game.Command("advance 1");
    // Neither the failed start nor the second try may replace what they couldn't read.
    CHECK(std::filesystem::is_directory(folder.save));

    // The whole case runs afresh for each subcase, so each begins with its own folder and failed
    // start.
    SUBCASE("it can be read again")
    {
        core::GameSaveFile save;
        save.model.SetVersion(foundation::ApplicationVersion());
        save.model.gameSessionModel.totalRocketsLaunched = 8;
        // Has to come before the write, as the directory occupies the save's path.
        std::filesystem::remove(folder.save);
        engine::WriteFile(folder.save, engine::ToJson(save));
        game.Command("tap StartFailed/TryAgain");
        game.Load();
        CHECK(Session().Model().totalRocketsLaunched == 8);
    }
    SUBCASE("a new game leaves it beside")
    {
        game.Command("tap StartFailed/NewGame");
        game.Load();
        CHECK(std::filesystem::is_directory(folder.save.string() + ".old"));
        CHECK(std::filesystem::is_regular_file(folder.save));
    }
    // Runs after either way out: the window must be gone, and asking for it then throws.
    CHECK_THROWS(game.Command("get StartFailed"));
}

TEST_CASE("A game begins alike whether or not somebody has looked before")
{
    // Each run has a new folder and closes its game on return, so the two share no save. Taking a
    // picture before loading is the one difference.
    const auto begin = [](bool isWatched) {
        const SaveFolder folder;
        RunningGame game(folder.path);
        if (isWatched) {
            game.Command("shot " + (folder.path / "start.png").string());
        }
        game.Load();
        return CountObjects(game.World());
    };
    CHECK(begin(false) == begin(true));
}

TEST_CASE("The game starts from a save of long ago")
{
    const SaveFolder folder;
    core::GameSaveFile save;
    save.model.SetVersion(foundation::SemanticVersion("1.15.0"));
    save.model.gameSessionModel.totalRocketsLaunched = 20;
    // The pairs hold plain character pointers, so literals of different lengths fit in one list.
    for (const auto& [id, itemClass] : {std::pair("launch_chest_03", "LootBoxCatalogItem"),
                                        std::pair("epic_builder", "WorkerCatalogItem")}) {
        core::ItemInstance item;
        item.itemId = id;
        item.itemClass = itemClass;
        save.model.playerModel.inventory.inventory.push_back(std::make_shared<core::ItemInstance>(item));
    }
    engine::WriteFile(folder.save, engine::ToJson(save));
    RunningGame game(folder.path);
    game.Load();
    CHECK(Session().Model().totalRocketsLaunched == 20);
    // Not among the items written above, so the start itself must have put it in.
    CHECK(core::Get<economy::Player>().inventory.HasItem("super_worker_01"));
}

TEST_CASE("What a migration has given back is told in letters that must be opened, one after the other")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    game::ShowLetters({{.amount = 50, .body = "Here you are."}, {.amount = 7, .body = "And this."}});
    for (const char* reward : {"\"50\"", "\"7\""}) {
        game.Command("advance 1");
        // Going back must not dismiss a letter: its reward is still looked up afterwards, and only
        // Confirm leads to the next.
        game.Command("back");
        game.Command("advance 1");
        // The quotes belong to the search, so 7 isn't found inside a longer number such as 17.
        CHECK(game.Command("get RewardedInfoModal/Reward").find(reward) != std::string::npos);
        game.Command("tap RewardedInfoModal/Confirm");
    }
    game.Command("advance 1");
    CHECK_THROWS(game.Command("get RewardedInfoModal"));
}
