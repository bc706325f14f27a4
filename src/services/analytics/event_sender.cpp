/*
 * Collects events as JSON texts and sends them to the server in batches. Take, called through
 * OnSend, fills the queue; Run waits until IsDue, takes a batch from the front, sends it with the
 * player's profile and puts it back if another try may help. The account is told of each answer,
 * and nextCall and wasRefused carry the result over to the next round.
 */
#include "services/analytics/event_sender.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "foundation/text/string_extensions.h"
#include "services/analytics/player_profile.h"
#include "services/play_statistics.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <iterator>
#include <vector>

namespace services {

namespace {

constexpr std::size_t MostAtOnce = 200;
constexpr std::size_t MostWaiting = 1000;
constexpr double SecondsBetweenCalls = 60;
constexpr double SecondsAfterFailure = 600;
constexpr int LongestValue = 100;

/// Of a path on this machine only a file's name is left, and nothing of "/home/anna.b", which may be a
/// folder.
std::string WithoutFolders(std::string_view text)
{
    std::string kept;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A slash right after a letter or digit, as in "and/or", doesn't begin a path and is kept.
        if (text[i] != '/' || (i > 0 && std::isalnum(static_cast<unsigned char>(text[i - 1])))) {
            kept += text[i];
            continue;
        }
        // From "at /opt/game/main.cpp:12" this takes "/opt/game/main.cpp", of which "main.cpp" is
        // kept, giving "at main.cpp:12". Without an end mark the path reaches to the end of the
        // text.
        const std::string_view path = text.substr(i, text.find_first_of("\n\":[]", i) - i); // with its spaces
        const std::string_view name = path.substr(path.rfind('/') + 1);
        const bool isFile = name.find('.') != name.npos && path.substr(0, path.rfind('/')) != "/home";
        kept += isFile ? name : "";
        // One less than the path's length, as the loop adds the other.
        i += path.size() - 1;
    }
    return kept;
}

// The events are JSON already and are joined as they stand; writing them as text would quote them
// a second time. Without a session or statistics the player is an empty object.
std::string Pack(const std::vector<std::string>& events)
{
    engine::JsonWriter player;
    player.BeginObject();
    const core::GameSession* session = core::GameSession::Current();
    if (const auto* statistics = core::Find<PlayStatistics>(); session && statistics) {
        for (const auto& [property, value] :
             ProfileOf(statistics->Model(), session->Model().totalRocketsLaunched)) {
            player.Key(property);
            player.Text(value);
        }
    }
    player.EndObject();
    return fmt::format(R"({{"player":{},"events":[{}]}})", player.Take(), fmt::join(events, ","));
}

} // namespace

EventSender::EventSender(Backend& itsServer, Account& itsAccount)
    : server(itsServer),
      account(itsAccount),
      subscription(
          AnalyticsManager::Instance().OnSend.Subscribe([this](const AnalyticsEvent& event) { Take(event); }))
{
}

void EventSender::Take(const AnalyticsEvent& event)
{
    engine::JsonWriter json;
    json.BeginObject();
    json.Key("event");
    json.Text(event.name);
    json.Key("time");
    // Milliseconds since the Unix epoch, whereas the event file has the raw ticks.
    json.Int((event.time - engine::DateTime::UnixEpoch).Ticks() / engine::TimeSpan::TicksPerMillisecond);
    const bool isError = event.name == "LogException";
    for (const EventParameter& parameter : event.parameters) {
        json.Key(parameter.name);
        // Folders go first, so that a long path doesn't use up the length that is left for the
        // file's name.
        json.Text(
            foundation::Truncate(isError ? WithoutFolders(parameter.value) : parameter.value, LongestValue));
    }
    json.EndObject();
    waiting.push_back(json.Take());
    if (waiting.size() > MostWaiting) {
        waiting.pop_front();
    }
}

bool EventSender::IsDue() const
{
    // Urgency skips the wait between calls, but not the need to be signed in.
    return !waiting.empty() && account.CurrentState() == User::State::SignedIn &&
           (isUrgent || engine::RealNow() >= nextCall);
}

engine::Routine EventSender::Run()
{
    for (;;) {
        co_await engine::Until{[this] { return IsDue(); }};
        // Cleared before the call, so that a Hurry during it still counts for the next round.
        isUrgent = false;
        const auto end = waiting.begin() + static_cast<std::ptrdiff_t>(std::min(waiting.size(), MostAtOnce));
        const std::vector<std::string> sent(std::make_move_iterator(waiting.begin()),
                                            std::make_move_iterator(end));
        // The batch leaves the queue before the wait below, during which Take may add events and
        // drop the oldest.
        waiting.erase(waiting.begin(), end);
        Backend::Answer answer;
        co_await server.Call("putEvents", Pack(sent), answer);
        account.Succeeded(answer); // or else a new session begins
        const bool failed = answer.outcome == Backend::Outcome::Failed;
        nextCall = engine::RealNow() + (failed ? SecondsAfterFailure : SecondsBetweenCalls);
        // What the new session refuses as well can't be sent at all.
        const bool mayArrive = answer.outcome == Backend::Outcome::Refused && !wasRefused;
        if (failed || mayArrive) {
            // Back at the front, ahead of what came in during the call, so the order stays.
            waiting.insert(waiting.begin(), sent.begin(), sent.end());
        }
        // A failure in between doesn't forget a refusal: after refused, failed, refused, the batch
        // is dropped. That second refusal also clears the flag, so the next batch gets its own two
        // tries.
        wasRefused = mayArrive || (failed && wasRefused);
    }
}

} // namespace services
