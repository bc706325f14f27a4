#pragma once

#include "services/cloud/account.h"
#include "services/cloud/backup_copies.h"
#include "services/cloud/given_up_saves.h"
#include "services/cloud/journey.h"

#include <memory>
#include <optional>

namespace core {
struct GameSaveFile;
}

namespace services {

/// Keeps a copy of the player's save on the server. Before it writes there, it makes sure that the copy is an
/// earlier state of this very save. If this one is an earlier state of the copy, the game goes on from that;
/// if both went on, the player chooses between the two, and the other one arrives there before anything is
/// written over it.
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

    /// What keeps the save from the server.
    enum class Trouble {
        None,
        NoAnswer,
        LaterVersion, ///< the copy there is of a later version of the game
        Unreadable    ///< the copy there is damaged
    };
    Trouble CurrentTrouble() const { return surroundings.isReady() ? trouble : Trouble::NoAnswer; }
    /// When the running save was last kept there, if ever.
    std::optional<engine::DateTime> KeptAt() const;
    /// The save as it was last written is there.
    bool IsKept() const { return IsCompared() && !changed && !isBusy && !rival; }
    /// One of the above may have changed.
    engine::Event<> OnNews;

    /// The save has been written anew. It is sent every three minutes at most, unless that is urgent.
    void Upload(bool urgent);
    /// What has changed goes without a delay.
    void Hurry() { isUrgent = isUrgent || changed; }
    /// The player comes back: he may have played on another device meanwhile.
    void LookAgain();
    /// Keeps a copy beside the other, of the save as it is written next; it replaces the last one of that
    /// occasion.
    void Backup(const std::string& occasion);

    /// The game goes on from where another device left it. True once each time, for the player to be told.
    bool TakeNewsOfOtherDevice() { return std::exchange(cameFromOtherDevice, false); }

    /// The save on the server while the player has to choose between it and the running one, or none.
    std::shared_ptr<core::GameSaveFile> Rival() const { return IsCompared() ? rival : nullptr; }
    engine::Event<> OnRival;
    /// Fetches the save there even if it is the running one, and lets the player choose.
    void CompareAgain();
    // Either way the other save is kept beside the cloud save.
    void KeepRunning();
    void KeepRival();

private:
    bool IsCompared() const;
    bool IsUploadDue() const;
    bool HasWork() const;
    engine::Routine DoNext(bool& succeeded);
    engine::Routine Compare(bool& succeeded);
    engine::Routine Fetch(std::string path, std::shared_ptr<core::GameSaveFile>& save);
    void RememberStart();
    Journey JourneyHere() const;
    /// The two saves differ: which one goes on, or who decides it.
    void Settle(std::shared_ptr<core::GameSaveFile> other);
    engine::Routine SendSave(bool& succeeded);
    /// Under a name of its own; throws when the text is no save's.
    engine::Routine SendBeside(std::string player, std::string name, std::shared_ptr<const std::string> text,
                               bool& succeeded);
    engine::Routine SendGivenUp(GivenUpSaves::Save save, bool& succeeded);
    engine::Routine SendCopy(bool& succeeded);

    Backend& server;
    Account& account;
    Surroundings surroundings;

    // What the copy on the server was compared with.
    std::weak_ptr<core::GameSaveFile> comparedSave;
    std::string comparedPlayer;
    engine::DateTime lastKnown; // its update time; the earliest of all when there is none
    std::shared_ptr<core::GameSaveFile> rival;
    /// How far the player was when the server was first asked.
    struct {
        std::weak_ptr<core::GameSaveFile> save;
        Journey journey;
        double end = 0; // until then it counts
    } start;

    Trouble trouble = Trouble::None;
    bool cameFromOtherDevice = false;
    bool fetchesAnyway = false; // in the next comparison
    bool isBusy = false;
    bool triesAgain = false; // now, whatever has failed before
    bool changed = false;
    bool isUrgent = false;
    double nextUpload = 0;
    BackupCopies copies;
    GivenUpSaves givenUp;
};

} // namespace services
