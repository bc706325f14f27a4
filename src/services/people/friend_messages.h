/*
 * Holds the JSON bodies of the calls that Circle makes, written with ToJson and read with
 * FromJson. Each Describe names the fields once for both directions: self is deduced as const or
 * not, so one function can serve writing and reading.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// What the game tells the server's functions about friends, and what they answer.
namespace services::FriendMessages {

struct JoinRequest {
    std::string firstName;
    std::string word;

    static void Describe(auto& self, auto& fields)
    {
        fields("firstName", self.firstName);
        fields("word", self.word);
    }
};

// Circle sends the player's workstation levels under the board of that name.
struct ScoreReport {
    std::string board;
    int score = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("board", self.board);
        fields("score", self.score);
    }
};

// Carries the whole list of reached numbers, not just what was added since the last report.
struct AchievementReport {
    std::vector<int> ids;

    static void Describe(auto& self, auto& fields) { fields("ids", self.ids); }
};

// A friend who has no entry here ends up with no achievements.
struct AchievementAnswer {
    struct Player {
        std::string id;
        std::vector<int> ids;

        static void Describe(auto& self, auto& fields)
        {
            fields("id", self.id);
            fields("ids", self.ids);
        }
    };
    std::vector<Player> result;

    static void Describe(auto& self, auto& fields) { fields("result", self.result); }
};

/// What the server says about the player; nothing but `joined` when he hasn't.
struct Profile {
    struct Other {
        std::string id;
        std::string firstName;
        // Compared for equality alone, so it need not grow. In the game's record 0 means that no
        // progress is known.
        std::int64_t version = 0;

        static void Describe(auto& self, auto& fields)
        {
            fields("id", self.id);
            fields("firstName", self.firstName);
            fields("version", self.version);
        }
    };
    bool joined = false;
    std::string firstName;
    std::string word; ///< only as he joins
    std::vector<Other> friends;

    static void Describe(auto& self, auto& fields)
    {
        fields("joined", self.joined);
        fields("firstName", self.firstName);
        fields("word", self.word);
        fields("friends", self.friends);
    }
};

struct ProfileAnswer {
    Profile result;

    static void Describe(auto& self, auto& fields) { fields("result", self.result); }
};

} // namespace services::FriendMessages
