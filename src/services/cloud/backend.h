#pragma once

#include "core/save/storage_metadata.h"
#include "engine/routine/routine.h"

#include <string>
#include <utility>
#include <vector>

namespace services {

/// The game's server, as one signed-in player sees it. Every call ends by itself and puts what came of it
/// into the caller's answer.
class Backend {
public:
    enum class Outcome {
        Done,
        Missing, ///< there is no such thing
        Changed, ///< the object isn't as the writer knew it
        Refused, ///< the session is over: sign in again
        Failed,  ///< no answer, or none that makes sense; a later call may succeed
    };
    struct Answer {
        Outcome outcome = Outcome::Failed;
        core::StorageMetadata object; ///< of Put, Get and Look
        std::string body;             ///< the object's bytes, the result of a function, or the player's id
    };
    using Keys = std::vector<std::pair<std::string, std::string>>;

    virtual ~Backend() = default;

    /// The secret is all that tells one player from another. A new one makes a new player.
    virtual engine::Routine SignIn(std::string secret, Answer& answer) = 0;
    virtual engine::Routine SignOut() = 0;
    /// Calls a function by its name with a JSON object; the answer is {"result": …}.
    virtual engine::Routine Call(std::string function, std::string parameters, Answer& answer) = 0;
    /// The remote values, as {"params": {…}}. Also answered to who isn't signed in.
    virtual engine::Routine Values(Answer& answer) = 0;

    /// Writes an object only if its update time is still the one given; the earliest of all dates stands for
    /// an object that doesn't exist yet.
    virtual engine::Routine Put(std::string path, std::string bytes, Keys keys, engine::DateTime expected,
                                Answer& answer) = 0;
    /// Writes it whatever was there.
    virtual engine::Routine Replace(std::string path, std::string bytes, Keys keys, Answer& answer) = 0;
    virtual engine::Routine Get(std::string path, Answer& answer) = 0;
    /// All about an object but its bytes.
    virtual engine::Routine Look(std::string path, Answer& answer) = 0;
};

} // namespace services
