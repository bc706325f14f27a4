/*
 * Turns each operation of the backend into a web request and the reply into an Answer. Prepare
 * fills in what all requests share, and Send waits for the reply, sorts its status into an outcome
 * and reads the object's description from a header. Put and Replace share Write, which adds the
 * notes. SignIn keeps the session token that Prepare puts into later calls until SignOut or the
 * next SignIn clears it.
 */
#include "services/cloud/server_backend.h"

#include "engine/app/device.h"
#include "engine/base/log.h"
#include "engine/data/crypto.h"
#include "engine/data/json.h"
#include "foundation/thread/background.h"
#include "foundation/thread/main_thread.h"

#include <algorithm>
#include <chrono>

namespace services {

namespace {

// What the game reads on the spot is short, so that no answer holds a frame.
constexpr std::uint64_t LongestAnswer = 128 << 10;
// 8 * 1024 * 1024 = 8388608 bytes, for Get alone, whose body is the object itself. Other calls
// keep to the 131072 of LongestAnswer.
constexpr std::uint64_t LargestObject = 8 << 20;

/// A player as the server answers with him.
struct Player {
    std::string objectId;
    std::string sessionToken;

    static void Describe(auto& self, auto& fields)
    {
        // These strings are the names in the server's JSON; the members may be renamed, the
        // strings may not.
        fields("objectId", self.objectId);
        fields("sessionToken", self.sessionToken);
    }
};

/// Times are milliseconds since 1970.
struct ObjectRecord {
    std::string name;
    std::int64_t created = 0;
    std::int64_t updated = 0;
    // Each inner list should be a key and its value; Read passes over those of another length.
    std::vector<std::vector<std::string>> keys;

    static void Describe(auto& self, auto& fields)
    {
        fields("name", self.name);
        fields("created", self.created);
        fields("updated", self.updated);
        fields("keys", self.keys);
    }
};

engine::DateTime FromMilliseconds(std::int64_t time)
{
    // Times from the server are clamped before they are converted: a negative one becomes the
    // start of 1970, one that is too late the end of the calendar.
    constexpr std::int64_t endOfCalendar = 253402300799999;
    return engine::DateTime::UnixEpoch +
           engine::TimeSpan(std::chrono::milliseconds(std::clamp<std::int64_t>(time, 0, endOfCalendar)));
}

std::int64_t ToMilliseconds(engine::DateTime time)
{
    // Division drops what is finer than a millisecond, and a time before 1970 becomes 0. A time
    // that came through FromMilliseconds goes back unchanged.
    return std::max<std::int64_t>((time - engine::DateTime::UnixEpoch).Ticks(), 0) /
           engine::TimeSpan::TicksPerMillisecond;
}

bool Read(std::string_view text, core::StorageMetadata& object)
{
    ObjectRecord record;
    // Without a name or a positive time of update it isn't an object. `object` is written only
    // after this, so a failed reading leaves it as it was.
    if (!engine::FromJson(text, record) || record.name.empty() || record.updated <= 0) {
        return false;
    }
    object = {record.name, FromMilliseconds(record.created), FromMilliseconds(record.updated), {}};
    for (const auto& pair : record.keys) {
        if (pair.size() == 2) {
            object.custom.emplace_back(pair[0], pair[1]);
        }
    }
    return true;
}

/// An answer that says Done but doesn't hold what it should.
void ReadObject(std::string_view text, Backend::Answer& answer)
{
    // Only Done can turn into Failed here; Missing, Changed and Refused stay what they are.
    if (answer.outcome == Backend::Outcome::Done && !Read(text, answer.object)) {
        engine::Log::Warning("[Server] An answer makes no sense");
        answer.outcome = Backend::Outcome::Failed;
    }
}

Backend::Outcome OutcomeOf(const engine::WebRequest& request)
{
    // Any success counts as 200 and a broken connection as 0, which falls through to Failed just
    // as 503 does.
    switch (request.Succeeded() ? 200 : request.HasConnectionError() ? 0 : request.ResponseCode()) {
    case 200:
        return Backend::Outcome::Done;
    case 404:
        return Backend::Outcome::Missing;
    case 412:
        return Backend::Outcome::Changed;
    case 400:
    case 401:
    case 403:
        return Backend::Outcome::Refused;
    default:
        return Backend::Outcome::Failed;
    }
}

} // namespace

// Slashes at the end are cut off, because each place begins with one. An address without any other
// character becomes empty, as npos + 1 is 0.
ServerBackend::ServerBackend(std::string_view address)
    : services(std::string(address.substr(0, address.find_last_not_of('/') + 1)))
{
}

bool ServerBackend::IsSafe(std::string_view address)
{
    // After the machine's name must come nothing, a port or a path, since a longer host name can
    // begin with the same letters: "localhost:8080" passes, "localhostess" doesn't.
    constexpr std::string_view here[] = {"http://127.0.0.1", "http://localhost", "http://[::1]"};
    return address.starts_with("https://") || std::ranges::any_of(here, [&](std::string_view machine) {
               return address.starts_with(machine) &&
                      (address.size() == machine.size() || address[machine.size()] == ':' ||
                       address[machine.size()] == '/');
           });
}

engine::WebCall ServerBackend::Prepare(std::string method, const std::string& place) const
{
    engine::WebCall call{
        .url = services + place,
        .method = std::move(method),
        .headers = {{"X-Parse-Application-Id", "cobaltline"}, {"Content-Type", "application/json"}},
        .secondsAtMost = 30,
        .bytesAtMost = LongestAnswer};
    // Before the sign-in there is no token, and the header is left out altogether.
    if (!session.empty()) {
        call.headers["X-Parse-Session-Token"] = session;
    }
    return call;
}

engine::Routine ServerBackend::Send(engine::WebCall call, Answer& answer) const
{
    engine::WebRequest request(std::move(call));
    // The request lives in the coroutine's frame, so the reference stays good during the wait.
    // `answer` belongs to the caller, who must keep it until the routine has ended.
    co_await engine::Until{[&request] { return request.IsDone(); }};
    // The whole answer is replaced, so no object or body of an earlier call is left in it.
    answer = {.outcome = OutcomeOf(request), .object = {}, .body = request.TakeBody()};
    if (answer.outcome == Outcome::Failed) {
        engine::Log::Warning("[Server] {}", request.Error());
    } else if (const std::string about = request.Header("X-Object"); !about.empty()) {
        ReadObject(engine::DecodeBase64(about).value_or(""), answer);
    }
}

engine::Routine ServerBackend::SignIn(std::string secret, Answer& answer)
{
    // The sign-in itself must not carry the old token, and if it fails nobody is signed in.
    session.clear();
    auto hashing = foundation::InBackground(
        [secret] { return engine::ToHex(engine::Sha256(secret)); }); // the first takes long
    // Waiting here first lets get() below return at once instead of holding the thread.
    co_await foundation::Completion(hashing);
    engine::WebCall call = Prepare("POST", "/services/users");
    call.headers["X-Parse-Installation-Id"] = engine::DeviceId(); // its earlier session ends
    // The id is the hash of the secret, so the same secret leads to the same id on each sign-in.
    call.body = R"({"authData":{"device":{"id":")" + hashing.get() + R"(","secret":")" + secret + R"("}}})";
    co_await Send(std::move(call), answer);
    if (answer.outcome != Outcome::Done) {
        co_return;
    }
    Player player;
    engine::FromJson(answer.body, player);
    // The id becomes part of file names.
    const bool isPlain =
        std::ranges::all_of(player.objectId, [](unsigned char c) { return std::isalnum(c); });
    // An answer that couldn't be read leaves these fields empty and ends here as well. Letters and
    // digits alone also rule out '_', at which GivenUpSaves splits its file names.
    if (player.objectId.empty() || !isPlain || player.sessionToken.empty()) {
        engine::Log::Warning("[Server] The sign-in was answered without a player");
        answer = {};
        co_return;
    }
    session = player.sessionToken;
    // The caller gets just the player's id as the body; the token stays in here.
    answer.body = player.objectId;
}

engine::Routine ServerBackend::SignOut()
{
    engine::WebCall call = Prepare("POST", "/services/logout");
    call.body = "{}";
    // Cleared after Prepare, which has put the token into this call, and before the wait, so that
    // calls made meanwhile go without it.
    session.clear();
    Answer ignored;
    co_await Send(std::move(call), ignored);
}

engine::Routine ServerBackend::Call(std::string function, std::string parameters, Answer& answer)
{
    engine::WebCall call = Prepare("POST", "/services/functions/" + function);
    call.body = std::move(parameters);
    co_await Send(std::move(call), answer);
}

engine::Routine ServerBackend::Values(Answer& answer)
{
    co_await Send(Prepare("GET", "/services/config"), answer);
}

engine::Routine ServerBackend::Write(engine::WebCall call, std::string bytes, const Keys& keys,
                                     Answer& answer) const
{
    // A list of pairs rather than a JSON object, because a key may occur more than once, as
    // LeftKey does.
    std::vector<std::vector<std::string>> pairs;
    for (const auto& [key, value] : keys) {
        pairs.push_back({key, value});
    }
    // Base64 lets line breaks and other characters that a header can't hold pass through it.
    call.headers["X-Keys"] = engine::EncodeBase64(engine::ToJson(pairs));
    call.headers["Content-Type"] = "application/octet-stream";
    call.body = std::move(bytes);
    co_await Send(std::move(call), answer);
    // After a write the body describes the object as it is now, so a Done without a readable
    // description becomes Failed. `keys` is only a reference: Put and Replace hold the list in
    // their own frames while they wait.
    ReadObject(answer.body, answer);
}

engine::Routine ServerBackend::Put(std::string path, std::string bytes, Keys keys, engine::DateTime expected,
                                   Answer& answer)
{
    engine::WebCall call = Prepare("PUT", "/objects/" + path);
    // The time of the state that this upload means to replace. Changed is the outcome for a 412;
    // Replace sends no such condition.
    call.headers["X-Expected"] = std::to_string(ToMilliseconds(expected));
    co_await Write(std::move(call), std::move(bytes), keys, answer);
}

engine::Routine ServerBackend::Replace(std::string path, std::string bytes, Keys keys, Answer& answer)
{
    co_await Write(Prepare("PUT", "/objects/" + path), std::move(bytes), keys, answer);
}

engine::Routine ServerBackend::Get(std::string path, Answer& answer)
{
    engine::WebCall call = Prepare("GET", "/objects/" + path);
    call.bytesAtMost = LargestObject;
    co_await Send(std::move(call), answer);
    // The body holds the object's bytes, so its description can come only from the header that
    // Send reads. Without one the name is empty and the bytes aren't accepted.
    if (answer.outcome == Outcome::Done && answer.object.name.empty()) {
        answer.outcome = Outcome::Failed;
    }
}

engine::Routine ServerBackend::Look(std::string path, Answer& answer)
{
    engine::WebCall call = Prepare("GET", "/objects/" + path);
    // The same place as in Get, but this header asks for the description as JSON, which fits into
    // the small limit.
    call.headers["Accept"] = "application/json";
    co_await Send(std::move(call), answer);
    ReadObject(answer.body, answer);
}

} // namespace services
