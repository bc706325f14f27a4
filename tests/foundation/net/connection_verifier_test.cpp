/*
 * Drives the verifier with a pretended connection and writes its reports and events into one
 * string, so that their order can be checked.
 */
#include "engine/net/reachability.h"
#include "engine/scene/world.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"

#include <doctest/doctest.h>

#include <string>

using namespace foundation;

TEST_CASE("changes of the connection are noticed within a second")
{
    engine::World world;
    std::string log;
    ConnectionVerifier verifier(CoroutineRunner::Instance(),
                                [&](std::string_view key, std::string_view value) {
                                    log += std::string(key) + "=" + std::string(value) + " ";
                                });
    const auto listening = verifier.OnConnectionStatusChanged.Subscribe(
        [&](bool online) { log += online == verifier.HasConnection() ? "event " : "early "; });

    engine::PretendReachability(false);
    verifier.Initialize();
    CHECK_FALSE(verifier.HasConnection());
    engine::PretendReachability(true);
    // The change is noticed only while the world steps. The first state is reported without an
    // event.
    CHECK(log == "internet_connection=False ");
    world.Step(1.1);
    world.Step(1.1);
    CHECK(log == "internet_connection=False internet_connection=True event ");
    // The pretence is shared by the whole program, so it must end here.
    engine::PretendReachability(std::nullopt);
}
