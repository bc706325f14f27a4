#pragma once

#include "engine/data/date_json.h"
#include "engine/scene/object.h"
#include "services/cloud/account.h"
#include "services/people/people.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>

namespace services {

namespace FriendMessages {
struct Profile;
}

/// The friends with the same invitation. What is known of them stays on this device, so that they are there
/// before the server has answered.
class Circle final : public People {
public:
    struct Surroundings {
        /// There is a connection, and a game in progress.
        std::function<bool()> isReady;
        std::function<PlayerProgress()> progress;
        /// The numbers of those that the player has reached.
        std::function<std::vector<int>()> achievements;
        std::function<void(const std::string&)> choosePortrait;
        /// The portrait to show for an id, which this version may not have.
        std::function<std::string(const std::string&)> portraitFor;
    };
    /// Without a server there is nobody to meet.
    Circle(Surroundings itsSurroundings, std::filesystem::path itsFile, Backend* itsServer = nullptr,
           Account* itsAccount = nullptr);
    ~Circle() override;

    Person Me() const override;
    const std::vector<Person>& Friends() const override { return friends; }
    void ChangePortrait(const std::string& portraitId) override;

    bool CanJoin() const override { return server != nullptr; }
    bool HasJoined() const override { return CanJoin() && record.hasJoined; }
    std::string Word() const override { return HasJoined() ? record.word : ""; }
    engine::Routine Join(std::string firstName, std::string word, Backend::Outcome& outcome) override;
    engine::Routine Leave(Backend::Outcome& outcome) override;
    engine::Routine Refresh(Backend::Outcome& outcome) override;

    /// Friends should soon see how far the player is.
    void Hurry() { isUrgent = true; }
    /// What tells them; it has to go on when the game leaves the screen.
    const engine::RoutineHandle& Telling() const { return telling; }
    bool IsTelling() const { return isTelling; }

private:
    struct Friend {
        std::string id;
        std::string name;
        std::int64_t version = 0; ///< of his progress; 0 until some is known
        engine::SerializableDateTime lastUpdated;
        PlayerProgress progress;
        std::vector<int> achievements;

        static void Describe(auto& self, auto& fields)
        {
            fields("id", self.id);
            fields("name", self.name);
            fields("version", self.version);
            fields("lastUpdated", self.lastUpdated);
            fields("progress", self.progress);
            fields("achievements", self.achievements);
        }
    };
    /// What stays on this device.
    struct Record {
        std::string player; ///< whose friends these are
        bool hasJoined = false;
        std::string name;
        std::string word;
        engine::SerializableDateTime lastUploaded; ///< when that began
        std::vector<Friend> friends;

        static void Describe(auto& self, auto& fields)
        {
            fields("player", self.player);
            fields("hasJoined", self.hasJoined);
            fields("name", self.name);
            fields("word", self.word);
            fields("lastUploaded", self.lastUploaded);
            fields("friends", self.friends);
        }
    };
    using Result = std::shared_ptr<Backend::Outcome>;

    engine::RoutineHandle Start(engine::Routine routine) const;
    engine::Routine Run();
    engine::Routine TellAndHear(Backend::Outcome& outcome);
    /// Calls a function that answers with the player's profile. One after the other.
    engine::Routine Ask(std::string function, std::string parameters, Backend::Outcome& outcome);
    engine::Routine Work(std::string function, std::string parameters, Result result,
                         engine::RoutineHandle before);
    engine::Routine Download(std::shared_ptr<std::vector<Friend>> waiting);
    engine::Routine AskForAchievements();
    engine::Routine Upload(Backend::Outcome& outcome);
    /// For the lists of the best. What doesn't arrive goes out again with a later upload.
    engine::Routine Report(int score, std::vector<int> achievements);
    bool IsUploadDue();

    void Load();
    void Take(const FriendMessages::Profile& profile, const std::string& player);
    /// Writes the record, and tells what has changed.
    void Keep();
    void Prune();
    std::vector<Person> KnownFriends() const;

    Surroundings surroundings;
    std::filesystem::path file;
    Backend* server;
    Account* account;
    engine::Ref<engine::Object> host; // of all routines
    Record record;
    std::vector<Person> friends;
    bool hadJoined = false;      // when that was last told
    std::string greeted;         // the player who was asked for since the start
    engine::RoutineHandle asked; // the last one
    engine::RoutineHandle telling;
    bool isUrgent = false;
    bool isTelling = false;
    struct {
        int score = 0;
        std::vector<int> achievements;
    } reported;
};

} // namespace services
