#pragma once

#include "services/cloud/account.h"

#include <deque>
#include <future>
#include <memory>

namespace core {
struct GameSaveFile;
}

namespace services {

/// Keeps a copy of the player's save on the server. Before it writes there, it makes sure that the copy is an
/// earlier state of this very save; if it isn't, the player chooses between the two.
class CloudSave {
public:
    struct Surroundings {
        /// There is a connection, and a game in progress.
        std::function<bool()> isReady;
        /// Starts the game anew from another save.
        std::function<void(std::shared_ptr<core::GameSaveFile>)> play;
    };
    CloudSave(Backend& itsServer, Account& itsAccount, Surroundings itsSurroundings);

    /// All that is ever sent or fetched, one thing after the other. Runs as long as the game.
    engine::Routine Run();
    /// Something is being sent or fetched.
    bool IsBusy() const { return isBusy; }

    /// The save has been written anew. It is sent every three minutes at most, unless that is urgent.
    void Upload(bool urgent);
    /// What has changed goes without a delay.
    void Hurry() { isUrgent = isUrgent || changed; }
    /// Keeps a copy beside the other, of the save as it is written next; it replaces the last one of that
    /// occasion.
    void Backup(const std::string& occasion);

    /// The save on the server while the player has to choose between it and the running one, or none.
    std::shared_ptr<core::GameSaveFile> Rival() const { return IsCompared() ? rival : nullptr; }
    engine::Event<> OnRival;
    // Either way the other save is kept beside the cloud save.
    void KeepRunning();
    void KeepRival();

private:
    struct Copy {
        std::string occasion;
        std::string player;
        std::shared_ptr<const std::string> text; // of the save file; none until that is next written
        int tries = 0;
    };

    bool IsCompared() const;
    bool IsUploadDue() const;
    bool HasCopy() const;
    bool HasWork() const;
    void Discard(const core::GameSaveFile& save);
    engine::Routine DoNext(bool& succeeded);
    engine::Routine Compare(bool& succeeded);
    engine::Routine Fetch(std::string path, std::shared_ptr<core::GameSaveFile>& save);
    engine::Routine SendSave(bool& succeeded);
    engine::Routine SendCopy(bool& succeeded);

    Backend& server;
    Account& account;
    Surroundings surroundings;

    // What the copy on the server was compared with.
    std::weak_ptr<core::GameSaveFile> comparedSave;
    std::string comparedPlayer;
    engine::DateTime lastKnown; // its update time; the earliest of all when there is none
    std::shared_ptr<core::GameSaveFile> rival;

    bool isBusy = false;
    bool changed = false;
    bool isUrgent = false;
    double nextUpload = 0;
    std::deque<Copy> copies;
};

} // namespace services
