#pragma once

#include "services/cloud/backend.h"
#include "services/user.h"

#include <filesystem>

namespace services {

/// The player's account on the server, which opens without a question: this device makes a secret when it
/// first signs in. A word, shown here and typed on another device, lets that one share the account.
class Account final : public User {
public:
    Account(Backend& itsServer, std::filesystem::path keyFile);

    State CurrentState() const override { return state; }
    std::string Id() const override;

    /// The player wants to be known to the server. From the start he is, until he signs out.
    bool AutoSignIn() const { return autoSignIn; }
    void SetAutoSignIn(bool wanted);
    engine::Event<bool> OnAutoSignInStateChanged;

    /// Ends signed in or signed out.
    engine::Routine SignIn();
    /// Also from later starts on. The key stays on the device, for when he comes back.
    engine::Routine SignOut();
    /// The server doesn't know the session any more.
    void Forget() { Set(State::SignedOut); }
    /// Whether a call has done what it should. A refusal ends the session, and a new one begins.
    bool Succeeded(const Backend::Answer& answer);

    /// Leaves the word empty when the server can't be reached.
    engine::Routine ShowWord(std::string& word);
    /// The account behind the word takes this one's place; this one's key stays on the device.
    engine::Routine TakeWord(std::string word, Backend::Outcome& outcome);
    /// This device has had another account before.
    bool HasEarlier() const { return !Earlier().empty(); }
    /// That one takes this one's place, which can then be had back in the same way.
    engine::Routine ReturnToEarlier(Backend::Outcome& outcome);

private:
    void Set(State to);
    std::string Earlier() const; // its key
    engine::Routine ChangeTo(std::string taken, Backend::Outcome& outcome);

    Backend& server;
    std::filesystem::path file;
    std::string secret; // from the first sign-in on
    std::string player;
    State state = State::SignedOut;
    bool autoSignIn;
};

} // namespace services
