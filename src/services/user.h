#pragma once

#include "engine/base/event.h"

#include <string>

namespace services {

/// The player as the server knows him. This one plays without it: he isn't signed in.
class User {
public:
    enum class State { SignedOut, SigningIn, SignedIn };

    virtual ~User() = default;

    virtual State CurrentState() const { return State::SignedOut; }
    /// The server's id for him; while he isn't signed in, that of this installation.
    virtual std::string Id() const;

    engine::Event<State> OnStateChange;
};

} // namespace services
