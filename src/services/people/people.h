#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "services/cloud/backend.h"
#include "services/people/player_progress.h"

#include <string>
#include <vector>

namespace services {

/// The player, or a friend of his.
struct Person {
    std::string id;
    std::string name;
    PlayerProgress progress;
    /// The numbers of those that a friend has reached.
    std::vector<int> achievements{};
    bool isMe = false;

    friend bool operator==(const Person&, const Person&) = default;
};

/// The player among his friends: whoever gave the number of the same invitation when he joined. Exists also
/// without a server, since the player has a face and a record of his own; `CanJoin` then says that there is
/// nobody to meet.
class People {
public:
    virtual ~People() = default;

    /// The player as he stands now.
    virtual Person Me() const = 0;
    /// The friends whose progress is known, in the order in which they joined.
    virtual const std::vector<Person>& Friends() const = 0;
    /// Friends came, went or got further.
    engine::Event<> OnFriendsChange;

    /// Chooses the player's portrait, one of those he owns.
    virtual void ChangePortrait(const std::string& portraitId) = 0;

    /// There is a server to meet friends on.
    virtual bool CanJoin() const = 0;
    virtual bool HasJoined() const = 0;
    /// The number of their invitation; empty when the player has joined on another device.
    virtual std::string Word() const = 0;
    /// Without a number he begins a group of his own. Missing when nobody has that number, or too many do;
    /// refused, as all that follows, while he is signed out.
    virtual engine::Routine Join(std::string firstName, std::string word, Backend::Outcome& outcome) = 0;
    virtual engine::Routine Leave(Backend::Outcome& outcome) = 0;
    /// The player joined or left.
    engine::Event<> OnJoinedChange;
    /// Asks the server anew for the friends and their progress.
    virtual engine::Routine Refresh(Backend::Outcome& outcome) = 0;
};

} // namespace services
