#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/preferences.h"
#include "expected_errors.h"

#include <doctest/doctest.h>
#include <fcntl.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <thread>

using namespace engine;
namespace fs = std::filesystem;

namespace {

struct TemporaryFolder {
    fs::path path = fs::temp_directory_path() / ("cobaltline-files-" + std::to_string(getpid()));
    TemporaryFolder() { fs::create_directories(path); }
    ~TemporaryFolder() { fs::remove_all(path); }
};

/// Lets no file grow beyond some bytes, as on a disk with just that much left.
struct SmallDisk {
    rlimit before = {};
    explicit SmallDisk(rlim_t bytes)
    {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit small = {bytes, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    ~SmallDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

} // namespace

TEST_CASE("a file is replaced whole or not at all")
{
    const TemporaryFolder folder;
    const fs::path file = folder.path / "new" / "a.txt";
    CHECK_FALSE(ReadFile(file));
    WriteFile(file, "first");
    WriteFile(file, std::string("a\0b", 3));
    CHECK(ReadFile(file) == std::string("a\0b", 3));
    {
        const SmallDisk disk(100);
        CHECK_THROWS_AS(WriteFile(file, std::string(1000, 'x')), std::system_error);
    }
    CHECK(ReadFile(file) == std::string("a\0b", 3));
    CHECK_FALSE(fs::exists(TemporaryPath(file)));
    CHECK_THROWS_AS(ReadFile(folder.path), std::system_error);

    WriteFile(TemporaryPath(file), "left by an interrupted write");
    WriteFile(file, "secret", Readers::OwnerAlone);
    CHECK(fs::status(file).permissions() == (fs::perms::owner_read | fs::perms::owner_write));
}

TEST_CASE("the queue works in order, reports what fails and goes on")
{
    const TemporaryFolder folder;
    const fs::path file = folder.path / "a.txt";
    std::string failed;
    {
        FileQueue queue;
        queue.OnError(
            [&](const fs::path& path, const std::exception&) { failed += path.filename().string() + " "; });
        for (int i = 0; i < 20; ++i) {
            queue.Write(file, std::to_string(i));
        }
        queue.Copy(file, folder.path / "b.txt", false);
        queue.Copy(file, folder.path / "b.txt", false);
        queue.Delete(file);
        queue.Copy(file, folder.path / "c.txt", true);
        queue.Wait();
        CHECK_FALSE(fs::exists(file));
        CHECK(ReadFile(folder.path / "b.txt") == "19");
        CHECK(failed == "b.txt c.txt ");
        queue.Write(file, "last");
    }
    CHECK(ReadFile(file) == "last");
}

TEST_CASE("preferences keep their kinds and last once committed")
{
    const TemporaryFolder folder;
    const fs::path file = folder.path / "preferences.json";
    Preferences preferences(file);
    CHECK(preferences.GetInt("runs") == 0);
    CHECK(preferences.GetText("name", "none") == "none");
    preferences.SetInt("runs", 3);
    preferences.SetFloat("volume", 0.7f);
    preferences.SetText("name", "Ada");
    preferences.SetText("runs", "three");
    preferences.Commit();
    preferences.Delete("name");

    Preferences read(file);
    CHECK(read.GetFloat("volume") == 0.7f);
    CHECK(read.GetText("name") == "Ada");
    CHECK(read.GetText("runs") == "three");
    CHECK(read.GetInt("runs", 5) == 5);
    read.DeleteAll();
    CHECK_FALSE(read.Has("volume"));

    std::thread([&] { CHECK_THROWS_AS(read.GetInt("runs"), std::logic_error); }).join();

    WriteFile(file, "{torn");
    CHECK(Preferences(file).GetInt("runs") == 0);
    CHECK(ReadFile(file.string() + ".damaged") == "{torn");
}

TEST_CASE("preferences that a full disk has refused are written with the next commit")
{
    const ExpectedErrors errors{"No space left"};
    const TemporaryFolder folder;
    const fs::path file = folder.path / "preferences.json";
    Preferences preferences(file);
    preferences.SetInt("runs", 3);
    fs::create_symlink("/dev/full", TemporaryPath(file));
    preferences.Commit();
    CHECK(Preferences(file).GetInt("runs") == 0);
    preferences.Commit();
    CHECK(Preferences(file).GetInt("runs") == 3);
}
