#include "core/save/game_save_file.h"
#include "core/save/migration.h"
#include "core/save/persistence.h"
#include "core/save/persistence_file_manager.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"
#include "engine/data/preferences.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/settings/game_settings_model.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"
#include "save_folder.h"

#include <doctest/doctest.h>

#include <thread>

using namespace core;
namespace fs = std::filesystem;

namespace {

/// A save whose rockets tell it apart.
std::string SaveWith(int rockets)
{
    GameSaveFile save;
    save.model.SetVersion(foundation::ApplicationVersion());
    save.model.UpdateVersionHistory();
    save.model.gameSessionModel.totalRocketsLaunched = rockets;
    return engine::ToJson(save);
}

int Rockets()
{
    return Persistence::GetGameSession().totalRocketsLaunched;
}

} // namespace

TEST_CASE("a save is made when first asked for, written on request and there again after a restart")
{
    const SaveFolder folder;
    const std::string id = Persistence::GetModel().id;
    engine::Files().Wait();
    CHECK_FALSE(fs::exists(folder.save));
    CHECK(Persistence::GetModel().Version() == foundation::ApplicationVersion());

    Persistence::GetGameSession().totalRocketsLaunched = 1;
    Persistence::Flush();
    Persistence::GetGameSession().totalRocketsLaunched = 2;
    Persistence::Flush();
    Persistence::GetGameSession().totalRocketsLaunched = 3; // too late
    CHECK_FALSE(Persistence::WaitForDisk());
    CHECK_FALSE(fs::exists(engine::TemporaryPath(folder.save)));
    Persistence::Unload();
    CHECK(Persistence::GetModel().id == id);
    CHECK(Rockets() == 2);

    Persistence::Delete();
    CHECK(Persistence::GetModel().id != id);
    CHECK(Rockets() == 0);
}

TEST_CASE("loading takes the best file there is and keeps what it can't read")
{
    const ExpectedErrors errors{"ActiveSave.json can't be read", "ActiveSave.json.tmp can't be read"};
    const std::string torn = SaveWith(7).substr(0, 500);
    struct {
        const char* what;
        std::optional<std::string> main, temporary;
        int rockets;
        bool keepsDamaged;
    } const cases[] = {
        {"both whole", SaveWith(1), SaveWith(2), 1, false},
        {"torn write", SaveWith(1), torn, 1, false},
        {"only the temporary", {}, SaveWith(2), 2, false},
        {"damaged main", torn, SaveWith(2), 2, true},
        {"both damaged", torn, torn, 0, true},
        {"empty", "", {}, 0, true},
        {"not a save", "{}", {}, 0, true},
        {"first write torn", {}, torn, 0, false},
    };
    for (const auto& [what, main, temporary, rockets, keepsDamaged] : cases) {
        CAPTURE(what);
        const SaveFolder folder;
        if (main) {
            engine::WriteFile(folder.save, *main);
        }
        if (temporary) {
            engine::WriteFile(engine::TemporaryPath(folder.save), *temporary);
        }
        CHECK(Rockets() == rockets);
        CHECK(engine::ReadFile(folder.save.string() + ".damaged") == (keepsDamaged ? main : std::nullopt));
        Persistence::Flush();
        Persistence::Unload();
        CHECK(Rockets() == rockets);
        CHECK_FALSE(fs::exists(engine::TemporaryPath(folder.save)));
    }

    const SaveFolder folder;
    for (int i = 0; i < 2; ++i) {
        engine::WriteFile(folder.save, std::to_string(i));
        Persistence::Unload();
        CHECK(Rockets() == 0);
    }
    CHECK(engine::ReadFile(folder.save.string() + ".damaged") == "0");
    CHECK(engine::ReadFile(folder.save.string() + ".damaged2") == "1");
}

TEST_CASE("a save cut anywhere is unreadable")
{
    const std::string text = SaveWith(1);
    GameSaveFile save;
    size_t readable = 0;
    for (size_t length = 0; length < text.size(); ++length) {
        readable += engine::FromJson(std::string_view(text).substr(0, length), save);
    }
    CHECK(readable == 0);
    CHECK(engine::FromJson(text, save));
}

TEST_CASE("one wrong value doesn't cost the save, and a copy of the file is kept")
{
    const std::string sound = SaveWith(5);
    const struct {
        std::string was, is;
        int rockets;
    } cases[] = {
        {R"("TotalRocketsLaunched":5)", R"("TotalRocketsLaunched":99999999999)", 1'000'000'000},
        {R"("TotalRocketsLaunched":5)", R"("TotalRocketsLaunched":"many")", 0},
        {R"("ActiveIncomeBoosts":[])", R"("ActiveIncomeBoosts":[7,{"duration":[]}])", 5},
        {R"("Version":{"versionText":"1.49.0"})", R"("Version":{"versionText":"new"})", 5},
        {R"("gameInfoModelsList":[])", R"("gameInfoModelsList":{})", 5},
    };
    for (const auto& [was, is, rockets] : cases) {
        CAPTURE(is);
        const SaveFolder folder;
        std::string text = sound;
        REQUIRE(text.find(was) != text.npos);
        text.replace(text.find(was), was.size(), is);
        engine::WriteFile(folder.save, text);
        CHECK(Rockets() == rockets);
        CHECK_FALSE(Persistence::TakeKeptSave());
        CHECK(engine::ReadFile(folder.save.string() + ".damaged") == text);
    }
}

TEST_CASE("what only a later version knows is kept beside before the first write")
{
    const SaveFolder folder;
    const auto write = [&](int rockets) {
        std::string later = SaveWith(rockets);
        for (size_t at = 0; (at = later.find("1.49.0", at)) != later.npos;) {
            later.replace(at, 6, "2.0.0");
        }
        later.replace(later.rfind('}'), 1, R"(,"moons":3})");
        engine::WriteFile(folder.save, later);
        Persistence::Unload();
        return later;
    };
    const std::string first = write(6);
    for (int start = 0; start < 3; ++start) { // ours has nothing to lose at the second start
        CHECK(Rockets() == 6);
        Persistence::Flush();
        Persistence::WaitForDisk();
        Persistence::Unload();
    }
    const std::string second = write(7);
    CHECK(Rockets() == 7);
    CHECK(engine::ReadFile(folder.save.string() + ".2.0.0") == first);
    CHECK(engine::ReadFile(folder.save.string() + ".2.0.02") == second);
    CHECK_FALSE(fs::exists(folder.save.string() + ".2.0.03"));
}

TEST_CASE("a save that is too old, or can't be reached, is never replaced unasked")
{
    const SaveFolder folder;
    std::string old = SaveWith(4);
    for (size_t at = 0; (at = old.find("1.49.0", at)) != old.npos;) {
        old.replace(at, 6, "1.2.0");
    }
    engine::WriteFile(folder.save, old);
    CHECK(Rockets() == 0);
    CHECK(Persistence::TakeKeptSave() == "ActiveSave.json.old");
    CHECK(engine::ReadFile(folder.save.string() + ".old") == old);

    // A folder in its place stands for a file that the disk doesn't give out.
    fs::remove(folder.save);
    fs::create_directory(folder.save);
    Persistence::Unload();
    CHECK_THROWS(Persistence::Load());
    CHECK(fs::is_directory(folder.save));
    CHECK(Persistence::BeginAnew());
    CHECK(Rockets() == 0);
    CHECK(fs::is_directory(folder.save.string() + ".old2"));
}

TEST_CASE("while writes are held the file stays as it is")
{
    const SaveFolder folder;
    const std::string before = SaveWith(1);
    engine::WriteFile(folder.save, before);
    Persistence::HoldWrites();
    Persistence::GetGameSession().totalRocketsLaunched = 2;
    engine::World world;
    foundation::MainThread::Initialize();
    bool isTold = false; // as the store is that a purchase has been given
    Persistence::Flush(false, [&] { isTold = true; });
    Persistence::WaitForDisk();
    CHECK(engine::ReadFile(folder.save) == before);
    Persistence::AllowWrites();
    Persistence::WaitForDisk();
    world.Step(0.1);
    CHECK(isTold);
    Persistence::Unload();
    CHECK(Rockets() == 2);
}

TEST_CASE("a save that can't be written leaves the last one, is told once and doesn't stop later ones")
{
    const ExpectedErrors errors{"[Save] Disk full"};
    const SaveFolder folder;
    int warnings = 0;
    Persistence::SetHelpers(
        {.upload = {}, .warnOfFailure = [&](bool diskIsFull) { warnings += diskIsFull; }});
    Persistence::GetGameSession().totalRocketsLaunched = 1;
    Persistence::Flush();
    CHECK_FALSE(Persistence::WaitForDisk());
    for (int i = 0; i < 2; ++i) {
        fs::create_symlink("/dev/full", engine::TemporaryPath(folder.save));
        Persistence::GetGameSession().totalRocketsLaunched = 2;
        Persistence::Flush();
        CHECK(Persistence::WaitForDisk());
    }
    CHECK(warnings == 1);
    CHECK(Persistence::HasFailed());
    CHECK(engine::ReadFile(folder.save)->find("\"TotalRocketsLaunched\":1,") != std::string::npos);
    Persistence::Flush();
    CHECK_FALSE(Persistence::WaitForDisk());
    CHECK_FALSE(Persistence::HasFailed());
    CHECK(engine::ReadFile(folder.save)->find("\"TotalRocketsLaunched\":2,") != std::string::npos);
    fs::create_symlink("/dev/full", engine::TemporaryPath(folder.save));
    Persistence::Flush();
    CHECK(Persistence::WaitForDisk());
    CHECK(warnings == 2);
}

TEST_CASE("a save from elsewhere takes the place of this one, and a later version keeps its stamp")
{
    const ExpectedErrors errors{"There is no save to put in the place of this one"};
    const SaveFolder folder;
    auto cloud = std::make_shared<GameSaveFile>();
    cloud->model.SetVersion(foundation::SemanticVersion("99.0.0"));
    cloud->model.gameSessionModel.totalRocketsLaunched = 9;
    Persistence::Overwrite(cloud);
    Persistence::Overwrite(nullptr);
    CHECK(Persistence::SaveFile() == cloud);
    Persistence::WriteMetadata({.name = "cloud", .creationTime = {}, .updatedTime = {}, .custom = {}});
    Persistence::Flush();
    Persistence::Unload();
    CHECK(Rockets() == 9);
    CHECK(Persistence::LoadedVersion().Major() == 99);
    CHECK(Persistence::GetModel().Version().Major() == 99);
    CHECK(Persistence::LocalMeta()->name == "cloud");
}

TEST_CASE("a save from elsewhere is brought up to the present rules before it gets their stamp")
{
    const SaveFolder folder;
    GameSaveMigration::SetSteps(
        {{foundation::SemanticVersion("1.31.0"), MigrationType::GameSession,
          [](GameSaveModel& save) { ++save.gameSessionModel.totalRocketsLaunched; }}});
    auto cloud = std::make_shared<GameSaveFile>();
    cloud->model.SetVersion(foundation::SemanticVersion("1.30.0"));
    cloud->model.gameSessionModel.totalRocketsLaunched = 9;
    Persistence::Overwrite(cloud);
    CHECK(Persistence::LoadedVersion().ToString() == "1.30.0");
    Persistence::Flush();
    Persistence::Unload();
    CHECK(Rockets() == 10);
    GameSaveMigration::SetSteps({});
}

TEST_CASE("packed files are unpacked by their name, up to a limit")
{
    const ExpectedErrors errors{"b.gzip can't be read"};
    const SaveFolder folder;
    const std::string text = engine::ToJson(foundation::GameSettingsModel{.activeLanguage = "ja"});
    PersistenceFileManager::WriteAllText("a.gzip", engine::Gzip(text));
    PersistenceFileManager::WriteAllText("b.gzip", text);
    PersistenceFileManager::WriteAllText("../c.json", text);
    CHECK(PersistenceFileManager::Read<foundation::GameSettingsModel>("a.gzip")->activeLanguage == "ja");
    CHECK_FALSE(PersistenceFileManager::Read<foundation::GameSettingsModel>("b.gzip"));
    CHECK(PersistenceFileManager::Read<foundation::GameSettingsModel>("../c.json")->activeLanguage == "ja");

    const std::string large(1 << 20, ' ');
    CHECK(engine::Gunzip(engine::Gzip(large)) == large);
    CHECK_THROWS(engine::Gunzip(engine::Gzip(large), 1 << 19));
    CHECK_THROWS(engine::Gunzip(engine::Gzip(large).substr(0, 500)));
}

TEST_CASE("settings live among the preferences, which very old games' data empties")
{
    const ExpectedErrors errors{"GetKnownUserId can only be called from the main thread",
                                "[Settings] Start afresh"};
    const SaveFolder folder;
    Persistence::LoadSettings().isMusicActive = false;
    Persistence::UpdateSettings(Persistence::LoadSettings());
    Persistence::UpdateLastUsedUserId("ada");
    Persistence::Unload();
    CHECK_FALSE(Persistence::LoadSettings().isMusicActive);
    CHECK(Persistence::GetLastKnownUserId() == "ada");
    std::thread([] { CHECK(Persistence::GetLastKnownUserId().empty()); }).join();

    engine::PlayerPreferences().SetText("Settings", "{oops");
    Persistence::Unload();
    CHECK(Persistence::LoadSettings().isMusicActive);

    engine::PlayerPreferences().SetInt("GameKey", 1);
    Persistence::Load();
    CHECK(Persistence::GetLastKnownUserId().empty());
}
