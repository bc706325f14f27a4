#pragma once

#include "core/session.h"
#include "engine/app/application.h"
#include "game/application_services.h"

#include <functional>
#include <memory>
#include <optional>

namespace game {

class GameSession;

/// Makes the game's session once the services are there, makes it anew when asked to, and ends it.
class ApplicationSession final : public core::ApplicationSession {
public:
    explicit ApplicationSession(engine::Application& application);
    ~ApplicationSession() override;

    /// Shows the logos; the game follows them.
    void Start();
    /// Starts the services. Later calls do nothing.
    void Initialize();
    /// Makes the game session from the save, while the world stands still. There is one at a time. The player
    /// enters it when `mayEnter` says so.
    void BuildGame(std::function<bool()> mayEnter = [] { return true; });
    /// False also when it couldn't be built: the save on disk is then as it was, and it can be tried again.
    bool HasGame() const { return gameSession != nullptr; }

    void Reload() override;
    void ReloadWithNewSave(std::shared_ptr<core::GameSaveFile> save) override;

private:
    /// A save that takes the place of the one in memory; an empty one stands for a new game.
    using Replacement = std::optional<std::shared_ptr<core::GameSaveFile>>;

    void RequestReload(Replacement replacement);
    engine::Routine RunReload();
    bool BuildNextPiece();
    void EndGame();
    void HandleQuit();

    engine::Application& application;
    engine::Subscriptions subscriptions;
    ApplicationServices applicationServices;
    std::unique_ptr<GameSession> gameSession;
    Replacement nextSave; // of the reload in progress; a later request changes it
    bool reloading = false;
    bool initialized = false;
};

} // namespace game
