/*
 * Puts CloudSave and Account to work in a world whose time the tests drive, against a server in
 * memory. Start tears the game down and brings it up again from the disk, GoTo does so in another
 * data folder, and Run moves frames, files and arrivals on. The server, the folder, the date and
 * the count of questions outlive a restart, while world, account and cloud are made anew.
 */
#pragma once

#include "../../core/save/save_folder.h"
#include "core/save/analytics_model.h"
#include "core/save/game_save_file.h"
#include "core/save/game_save_model.h"
#include "core/save/game_session_model.h"
#include "core/save/player_model.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "memory_backend.h"
#include "services/cloud/cloud_save.h"

#include <doctest/doctest.h>

#include <memory>
#include <optional>
#include <string>

inline constexpr const char* CloudPath = "user/player1/CloudSave_player1.json.gzip";

inline core::GameSaveModel Unpacked(const std::string& bytes)
{
    core::GameSaveModel model;
    REQUIRE(engine::FromJson(engine::Gunzip(bytes), model));
    return model;
}

inline int RocketsIn(const std::string& bytes)
{
    return Unpacked(bytes).gameSessionModel.totalRocketsLaunched;
}

/// The game on one device, as far as its save is concerned.
struct Device {
    SaveFolder folder;
    MemoryBackend server;
    std::optional<engine::World> world;
    std::optional<services::Account> account;
    std::optional<services::CloudSave> cloud;
    engine::RoutineHandle work;
    engine::DateTime date{2030, 1, 1, engine::DateTimeKind::Utc};
    bool isOnline = true;
    bool isKilledInReload = false;
    int questions = 0;
    engine::Subscriptions subscriptions;

    Device() { Start(); }

    void Start()
    {
        // Taken down in the reverse of the order they are built in, since the cloud works with the
        // account.
        cloud.reset();
        account.reset();
        world.reset();
        core::Persistence::Unload();
        world.emplace();
        // Goes on from the time that the last Run reached, so a restart doesn't set the clock
        // back.
        world->Time().Simulate(date);
        // The key lies in the common folder and not in a device's own, so all devices sign in as
        // the same player.
        account.emplace(server, folder.path / "account.key");
        cloud.emplace(
            server, *account,
            services::CloudSave::Surroundings{
                .isReady = [this] { return isOnline; },
                .play = [this](const std::shared_ptr<core::GameSaveFile>& save) { Replace(save); }});
        subscriptions += cloud->OnRival.Subscribe([this] { ++questions; });
        core::Persistence::GetModel();
        work = world->Routines().Start(nullptr, cloud->Run());
    }
    void Replace(const std::shared_ptr<core::GameSaveFile>& save) const
    {
        if (isKilledInReload) {
            core::Persistence::HoldWrites();
        }
        core::Persistence::Overwrite(save);
    }
    /// Another device of the same player.
    void GoTo(const char* other)
    {
        // Writes still under way belong to the old folder. An empty name gives folder.path itself,
        // the first device.
        engine::Files().Wait();
        engine::SetDataFolder(folder.path / other);
        Start();
        Run(5);
    }
    void Run(double seconds)
    {
        // Waiting before each frame keeps the outcome from depending on the speed of threads.
        // Run(0.5) is one frame, Run(5) is ten.
        for (double time = 0; time < seconds; time += 0.5) {
            engine::Arrivals().Wait();
            engine::Files().Wait();
            world->BeginFrame(0.5);
            world->Update();
            world->EndFrame();
        }
        date = world->Time().UtcNow();
    }
    void Play(int rockets)
    {
        core::Persistence::GetGameSession().totalRocketsLaunched = rockets;
        core::Persistence::Flush();
        cloud->Upload(true);
    }
    /// His crews work before his eyes, and he does nothing.
    void Watch(double minutes)
    {
        // 4 minutes give 240 seconds of play and 4 of soft currency, which MinutesWatched reads
        // back.
        core::Persistence::GetAnalytics().totalTimePlayed += static_cast<std::int64_t>(minutes * 60);
        core::Persistence::GetPlayer().softCurrency.totalEarned += foundation::Number(minutes);
        core::Persistence::Flush();
        cloud->Upload(true);
    }
    double MinutesWatched() const
    {
        return core::Persistence::GetPlayer().softCurrency.totalEarned.ToDouble();
    }
    int Uploaded() const
    {
        // 0 means no upload as well as a save without rockets.
        const auto found = server.objects.find(CloudPath);
        return found == server.objects.end() ? 0 : RocketsIn(found->second.bytes);
    }
};
