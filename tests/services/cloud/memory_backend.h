/*
 * Answers the calls of a Backend from maps and lets a test cut them. The operations, apart from
 * SignOut, hand their work to Do, which counts the call, waits a frame, and then settles whether
 * the work is done and whether its answer gets through. Writes end in Store, which a test can also
 * call directly to act as another device, past the count and the faults.
 */
#pragma once

#include "services/cloud/backend.h"

#include <functional>
#include <map>

/// A server in memory, whose connection can be cut at any call.
struct MemoryBackend final : services::Backend {
    struct Object {
        core::StorageMetadata about;
        std::string bytes;
    };
    enum class Fault {
        NoConnection, ///< the call doesn't arrive
        LostAnswer,   ///< it does its work, but nobody hears of it
    };

    std::map<std::string, Object> objects;
    std::map<std::string, std::string> players; ///< by secret
    std::map<std::string, std::function<std::string(const std::string&)>> functions;
    std::string values = R"({"params":{}})";
    engine::DateTime now{2030, 1, 1, engine::DateTimeKind::Utc};
    int calls = 0;
    // Counted from 0, so setting it to calls hits the next call and -1 hits none. Later calls work
    // again.
    int faultAt = -1; ///< the number of the call that fails
    Fault fault = Fault::NoConnection;
    bool isDown = false;
    int refusals = 0; ///< so many functions find that the session is over

    engine::Routine SignIn(std::string secret, Answer& answer) override
    {
        return Do(answer, [this, secret](Answer& made) {
            // A known secret keeps its player. With one entry in the map, a new secret becomes
            // player2.
            const auto [player, isNew] =
                players.try_emplace(secret, "player" + std::to_string(players.size() + 1));
            made.body = player->second;
        });
    }
    engine::Routine SignOut() override { co_return; }
    engine::Routine Call(std::string function, std::string parameters, Answer& answer) override
    {
        return Do(answer, [this, function, parameters](Answer& made) {
            if (refusals > 0) {
                --refusals;
                made.outcome = Outcome::Refused;
            } else if (functions.contains(function)) {
                made.body = functions[function](parameters);
            } else {
                made.outcome = Outcome::Missing;
            }
        });
    }
    engine::Routine Values(Answer& answer) override
    {
        return Do(answer, [this](Answer& made) { made.body = values; });
    }
    engine::Routine Put(std::string path, std::string bytes, Keys keys, engine::DateTime expected,
                        Answer& answer) override
    {
        // Captured by value, because the parameters of Put are gone by the time Do gets to the
        // work.
        return Do(answer, [=, this](Answer& made) {
            const auto found = objects.find(path);
            // A default time means that nothing may be there yet. Any other has to equal the
            // stored one, else nothing is written.
            if ((found == objects.end() ? engine::DateTime() : found->second.about.updatedTime) != expected) {
                made.outcome = Outcome::Changed;
                return;
            }
            made.object = Store(path, bytes, keys);
        });
    }
    engine::Routine Replace(std::string path, std::string bytes, Keys keys, Answer& answer) override
    {
        return Do(answer, [=, this](Answer& made) { made.object = Store(path, bytes, keys); });
    }
    engine::Routine Get(std::string path, Answer& answer) override { return Read(path, true, answer); }
    engine::Routine Look(std::string path, Answer& answer) override { return Read(path, false, answer); }

    const core::StorageMetadata& Store(const std::string& path, std::string bytes, Keys keys = {})
    {
        // A second per write gives two versions of an object different times, even within one
        // frame; Put relies on that to notice a change.
        now = now.AddSeconds(1);
        objects[path] = {{path.substr(path.rfind('/') + 1), now, now, std::move(keys)}, std::move(bytes)};
        return objects[path].about;
    }

private:
    engine::Routine Do(Answer& answer, std::function<void(Answer&)> work)
    {
        // While the server is down the count stands still, as || doesn't get to calls++.
        const bool fails = isDown || calls++ == faultAt;
        co_await engine::NextFrame;
        Answer made{.outcome = Outcome::Done, .object = {}, .body = {}};
        if (!fails || (!isDown && fault == Fault::LostAnswer)) {
            work(made);
        }
        // A failed call gives a default answer even where LostAnswer let the work be done, so the
        // caller can't tell the two faults apart.
        answer = fails ? Answer() : made;
    }
    engine::Routine Read(std::string path, bool whole, Answer& answer)
    {
        return Do(answer, [=, this](Answer& made) {
            const auto found = objects.find(path);
            if (found == objects.end()) {
                made.outcome = Outcome::Missing;
                return;
            }
            made.object = found->second.about;
            made.body = whole ? found->second.bytes : "";
        });
    }
};
