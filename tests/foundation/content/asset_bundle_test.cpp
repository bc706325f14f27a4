/*
 * Runs the asset bundle manager against a folder that plays the server, reached through a file
 * address, and a second folder that plays the device. The fixture publishes three bundles and a
 * manifest with their hashes. Each test then starts the manager, loads by name while stepping the
 * world, and tampers with either folder between two starts to see what is kept, refused or fetched
 * again.
 */
#include "engine/data/crypto.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "engine/data/preferences.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/content/asset_bundle_manager.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/spare/asset_bundle_content.h"
#include "temporary_folder.h"

#include <doctest/doctest.h>

#include <chrono>
#include <filesystem>
#include <thread>

using namespace foundation;
namespace fs = std::filesystem;

namespace {

/// A server in a folder, and a device that has never been online.
struct Fixture {
    Fixture()
    {
        // The member "before" has already read the real data folder by now, since members are
        // initialized ahead of this body. The destructor puts that folder back.
        engine::SetDataFolder(root.path / "device");
        engine::PlayerPreferences().DeleteAll();
        Publish("shared", {}, "from shared");
        Publish("season/one", {"shared", "season/two"}, "from one");
        Publish("season/two", {"season/one"}, "from two");
        PublishManifest();
    }
    ~Fixture()
    {
        AssetBundleManager::Reset();
        engine::PlayerPreferences().DeleteAll();
        engine::SetDataFolder(before);
    }

    void Publish(const std::string& name, std::vector<std::string> dependencies, std::string content)
    {
        // The manifest holds the MD5 of the packed bytes, not of the content. The entry stays in
        // memory until PublishManifest writes it to the server.
        const std::string bytes = AssetBundle{{{"file", std::move(content)}}}.Pack();
        engine::WriteFile(server / name, bytes);
        manifest.bundles[name] = {engine::ToHex(engine::Md5(bytes)), std::move(dependencies)};
    }
    void PublishManifest() const
    {
        const AssetBundle bundle{{{AssetBundleManifest::AssetName, engine::ToJson(manifest)}}};
        engine::WriteFile(server / "android", bundle.Pack());
    }
    void Start()
    {
        // Acts as a restart of the game: the manager forgets its state while the files on the
        // device stay.
        AssetBundleManager::Reset();
        AssetBundleManager::Initialize("file://" + server.string());
    }
    AssetBundleLoadResult Load(const std::string& name)
    {
        const auto operation = AssetBundleManager::LoadAssetBundle(name);
        // The manager may answer with no operation at all, as it does for a bundle that was
        // refused before.
        REQUIRE(operation);
        // Gives up after 10,000 turns, which is at least ten seconds of real time and 100 seconds
        // of the world's time.
        for (int i = 0; i < 10000 && !operation->IsDone; ++i) {
            world.Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // requests take place elsewhere
        }
        REQUIRE(operation->IsDone);
        return operation->Result;
    }

    fs::path before = engine::DataFolder();
    TemporaryFolder root;
    fs::path server = root.path / "server";
    AssetBundleManifest manifest;
    engine::World world;
};

} // namespace

TEST_CASE_FIXTURE(Fixture, "bundles arrive with their dependencies, also when these go in a circle")
{
    Start();
    CHECK(*Load("season/one").Bundle->Find("file") == "from one");
    // Nobody asked for this one by name. It is done at once because it came along as a dependency
    // of season/one.
    CHECK(AssetBundleManager::LoadAssetBundle("shared")->IsDone);
    CHECK(*Load("season/two").Bundle->Find("file") == "from two");
    // Asking again gives the same operation, not a second download.
    CHECK(AssetBundleManager::LoadAssetBundle("season/one") ==
          AssetBundleManager::LoadAssetBundle("season/one"));

    AssetBundleContent content("two", CoroutineRunner::Instance());
    int completed = 0;
    const auto listening = content.OnLoadComplete.Subscribe([&completed] { ++completed; });
    content.Load();
    world.Step(0.1);
    // A repeated Load of content that is there already must not raise the event again, so the
    // count stays at 1.
    content.Load();
    CHECK(completed == 1);
    CHECK(*content.Bundle()->Find("file") == "from two");
}

TEST_CASE_FIXTURE(Fixture, "what was loaded once serves without the server")
{
    Start();
    Load("shared");
    CHECK(engine::PlayerPreferences().GetInt("manifestVersion") == 1);
    // Without the server neither the manifest nor the bundle can be fetched, so both must come
    // from the device. No error is expected here, so one in the log would fail the test.
    fs::remove_all(server);
    Start();
    CHECK(*Load("shared").Bundle->Find("file") == "from shared");
    CHECK(engine::PlayerPreferences().GetInt("manifestVersion") == 1);
}

TEST_CASE_FIXTURE(Fixture, "a kept bundle that can't be read comes anew")
{
    Start();
    Load("shared");
    for (const auto& kept : fs::recursive_directory_iterator(engine::DataFolder())) {
        // Bundles are kept under their hash as file name. A folder of that name makes the entry
        // exist and yet be unreadable as a file.
        if (kept.path().filename() == manifest.bundles["shared"].hash) {
            fs::remove(kept.path());
            fs::create_directory(kept.path());
        }
    }
    Start();
    CHECK(*Load("shared").Bundle->Find("file") == "from shared");
}

TEST_CASE_FIXTURE(Fixture, "a damaged bundle is refused and never kept")
{
    const ExpectedErrors errors{"The bundle arrived damaged", "There is no such bundle"};
    // The manifest still has the hash of the proper bytes, so the download succeeds but the hash
    // doesn't fit.
    engine::WriteFile(server / "shared", "something else");
    Start();
    CHECK(Load("shared").ErrorCode == static_cast<std::int64_t>(AssetBundleResultCode::Unknown));
    // After the refusal the manager gives no new operation for this name until it is started
    // again.
    CHECK_FALSE(AssetBundleManager::LoadAssetBundle("shared"));
    // The refused bundle is a dependency of this one, which loads all the same.
    CHECK(Load("season/one").Bundle);
    CHECK(Load("nowhere").ErrorCode == 404);
    // The same content packs to the same bytes, so the manifest on the server fits again without
    // being published anew.
    Publish("shared", {}, "from shared");
    Start();
    CHECK(Load("shared").Bundle);
}

TEST_CASE_FIXTURE(Fixture, "a lost connection is forgotten at the next request")
{
    const ExpectedErrors errors{"connect to server"};
    AssetBundleManager::Initialize("http://127.0.0.1:1/");
    // The second round shows that a failed connection isn't remembered, unlike a damaged bundle:
    // it gets a new operation and may be retried.
    for (int i = 0; i < 2; ++i) {
        const AssetBundleLoadResult result = Load("shared");
        CHECK(result.ErrorCode == static_cast<std::int64_t>(AssetBundleResultCode::NetworkError));
        CHECK(result.CanRetry());
    }
}

TEST_CASE("names of bundles can't leave their folder")
{
    for (const char* name : {"season/one", "a", "a.b-c_1"}) {
        CHECK(IsValidBundleName(name));
    }
    // Refused are empty parts, dots that stand alone as a part, backslashes, blanks and percent
    // signs, the last of which could otherwise spell ".." in escaped form.
    for (const char* name : {"", "/a", "a/", "a//b", "..", "a/../b", "a/./b", "a b", "a\\b", "%2e%2e"}) {
        CHECK_FALSE(IsValidBundleName(name));
    }
}

TEST_CASE("the list that ships with the game is empty but whole")
{
    // The shipped list is built like the one on the server: a bundle whose manifest entry is JSON.
    const auto bundle = AssetBundle::Unpack(engine::ReadAsset("bundles/android").value_or(""));
    REQUIRE(bundle);
    AssetBundleManifest shipped;
    CHECK(engine::FromJson(*bundle->Find(AssetBundleManifest::AssetName), shipped));
    CHECK(shipped.bundles.empty());
}
