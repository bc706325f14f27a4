/*
 * Declares the backend that reaches its server over HTTP. Its operations are coroutines that put
 * their result into the Answer passed by reference, so that Answer and the backend itself must
 * outlive the routine. SignIn comes before calls that need a player, since it alone sets the
 * session.
 */
#pragma once

#include "engine/net/web_request.h"
#include "services/cloud/backend.h"

#include <string_view>

namespace services {

/// The server behind an address, as ./serve runs it.
class ServerBackend final : public Backend {
public:
    explicit ServerBackend(std::string_view address);

    /// Secrets travel only over https, or within this machine.
    static bool IsSafe(std::string_view address);

    engine::Routine SignIn(std::string secret, Answer& answer) override;
    engine::Routine SignOut() override;
    engine::Routine Call(std::string function, std::string parameters, Answer& answer) override;
    engine::Routine Values(Answer& answer) override;
    engine::Routine Put(std::string path, std::string bytes, Keys keys, engine::DateTime expected,
                        Answer& answer) override;
    engine::Routine Replace(std::string path, std::string bytes, Keys keys, Answer& answer) override;
    engine::Routine Get(std::string path, Answer& answer) override;
    engine::Routine Look(std::string path, Answer& answer) override;

private:
    engine::WebCall Prepare(std::string method, const std::string& place) const;
    engine::Routine Send(engine::WebCall call, Answer& answer) const;
    engine::Routine Write(engine::WebCall call, std::string bytes, const Keys& keys, Answer& answer) const;

    // The server's address without slashes at the end; each place is appended to it.
    std::string services;
    // Empty while nobody is signed in.
    std::string session;
};

} // namespace services
