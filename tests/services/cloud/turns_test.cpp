/*
 * Drives a Device through three data folders with seeded random steps and compares what the player
 * did with what the saves hold. The first test puts each deed into the save under its own name,
 * cuts calls, answers questions at random, and in the end searches the saves for the names. The
 * second lets him take turns with a connection that holds, so the totals must be right after each
 * visit and no question may come up.
 */
#include "device.h"
#include "engine/data/file.h"

#include <array>
#include <filesystem>
#include <random>
#include <set>

namespace {

/// What the player has done, each thing under a name of its own.
using Deeds = std::set<std::string>;

void Collect(const core::GameSaveModel& save, Deeds& deeds)
{
    const auto& all = save.playerModel.bundles.consumedBundles;
    deeds.insert(all.begin(), all.end());
}

/// In all saves that he can still go on from, on his devices and on the server.
Deeds KeptAnywhere(const Device& device)
{
    Deeds kept;
    for (const auto& [path, object] : device.server.objects) {
        Collect(Unpacked(object.bytes), kept);
    }
    engine::Files().Wait();
    // The folders of the tablet and the laptop lie within the first device's, so one recursive
    // walk covers all three. It starts after the pending writes, else it could meet a half-written
    // save.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(device.folder.path)) {
        const std::string name = entry.path().filename();
        if (name == "ActiveSave.json" || name.starts_with("GivenUp_")) {
            core::GameSaveFile save;
            REQUIRE(engine::FromJson(engine::ReadFile(entry.path()).value(), save));
            Collect(save.model, kept);
        }
    }
    return kept;
}

} // namespace

TEST_CASE("whatever a player does on three devices, and however their lines fail, nothing of it is lost")
{
    constexpr std::array devices{"", "tablet", "laptop"};
    for (unsigned seed = 1; seed <= 40; ++seed) {
        CAPTURE(seed);
        std::mt19937 chance(seed);
        // Modulo on mt19937 gives the same steps for a seed on any platform. A draw added or
        // removed shifts all that follow it.
        const auto draw = [&chance](int count) {
            return static_cast<int>(chance() % static_cast<unsigned>(count));
        };
        Device device;
        Deeds done;
        for (int step = 0; step < 40; ++step) {
            switch (draw(8)) {
            case 0:
                device.GoTo(devices[draw(3)]);
                break;
            case 1:
                device.isOnline = !device.isOnline;
                break;
            case 2:
                device.server.fault =
                    draw(2) ? MemoryBackend::Fault::LostAnswer : MemoryBackend::Fault::NoConnection;
                // Picks one of the next six calls to fail.
                device.server.faultAt = device.server.calls + draw(6);
                break;
            case 3:
                device.Start(); // it was killed
                break;
            case 4:
                device.Run(1 + draw(300));
                break;
            // 5, 6 and 7 come here, so about three steps in eight are deeds. The player is fetched
            // anew because a restart or a change of device unloads the model.
            default:
                core::PlayerModel& player = core::Persistence::GetPlayer();
                player.bundles.consumedBundles.push_back(std::to_string(step));
                player.hardCurrency.totalEarned += 1 + draw(100'000);
                done.insert(std::to_string(step));
                core::Persistence::Flush();
                device.cloud->Upload(draw(2));
            }
            if (device.cloud->Rival() && draw(2)) {
                draw(2) ? device.cloud->KeepRunning() : device.cloud->KeepRival();
            }
        }
        // In the end all of them meet.
        device.isOnline = true;
        // The first device comes twice, so that it also meets what the other two uploaded after
        // its first visit.
        for (const char* last : {"", "tablet", "laptop", ""}) {
            device.GoTo(last);
            device.cloud->KeepRunning();
            device.Run(1300);
        }
        CHECK(KeptAnywhere(device) == done);
    }
}

TEST_CASE("whoever plays by turns, and on some devices only watches, keeps every minute and is never asked")
{
    constexpr std::array devices{"", "tablet", "laptop"};
    for (unsigned seed = 1; seed <= 8; ++seed) {
        CAPTURE(seed);
        std::mt19937 chance(seed);
        Device device;
        int rockets = 0;
        double minutes = 0;
        for (int visit = 0; visit < 20; ++visit) {
            const auto where = chance() % devices.size();
            device.GoTo(devices[where]);
            // The first device never adds rockets, so it has to take them over from the others.
            if (where == 0 || chance() % 2 == 0) { // there he only watches
                // Whole minutes from 1 to 90 add up exactly in a double, so the check below can
                // use ==.
                const double watched = 1 + chance() % 90;
                minutes += watched;
                device.Watch(watched);
            } else {
                device.Play(++rockets);
            }
            device.Run(5);
            CHECK(device.MinutesWatched() == minutes);
            CHECK(core::Persistence::GetGameSession().totalRocketsLaunched == rockets);
        }
        CHECK(device.questions == 0);
    }
}
