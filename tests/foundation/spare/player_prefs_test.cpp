/*
 * Checks that preferences used on another thread are queued and carried out later by the main one,
 * when the world steps.
 */
#include "core/save/save_folder.h"
#include "engine/scene/world.h"
#include "foundation/spare/player_prefs.h"

#include <doctest/doctest.h>

#include <thread>

TEST_CASE("preferences are changed from another thread in the order of the calls")
{
    const SaveFolder folder;
    engine::World world;
    // Has to run on the thread that steps the world.
    foundation::MainThread::Initialize();
    std::future<int> value;
    std::future<std::string> missing;
    std::thread([&] {
        foundation::SafePlayerPrefs.SetInt("visits", 1);
        foundation::SafePlayerPrefs.SetInt("visits", 2);
        value = foundation::SafePlayerPrefs.GetInt("visits");
        missing = foundation::SafePlayerPrefs.GetString("nobody", "absent");
    }).join();
    // The other thread has finished, but its calls still wait for a step. Calling get here would
    // block the very thread that has to answer.
    CHECK_FALSE(foundation::IsReady(value));
    world.Step(0.1);
    CHECK(value.get() == 2);
    CHECK(missing.get() == "absent");
    // Removes the key, so that it does not stay in the preferences.
    foundation::SafePlayerPrefs.DeleteKey("visits");
}
