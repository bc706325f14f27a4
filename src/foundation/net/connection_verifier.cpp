/*
 * Keeps the last known online state, passes it to the metadata writer and raises an event when it
 * changes. Initialize takes the first reading without an event, then Watch polls on the host.
 */
#include "foundation/net/connection_verifier.h"

#include "engine/net/reachability.h"

#include <utility>

namespace foundation {

ConnectionVerifier::ConnectionVerifier(engine::Component& itsHost, MetadataWriter writer)
    : host(itsHost), writeMetadata(std::move(writer))
{
}

void ConnectionVerifier::Initialize()
{
    Update(engine::IsInternetReachable());
    // Ends an earlier watch, so that a repeated call leaves one routine running.
    watching.Stop();
    watching = host.Start(Watch());
}

engine::Routine ConnectionVerifier::Watch()
{
    for (;;) {
        if (const bool reachable = engine::IsInternetReachable(); reachable != hasConnection) {
            // The state is stored before the event, so listeners that ask HasConnection get the
            // new answer.
            Update(reachable);
            OnConnectionStatusChanged.Raise(reachable);
        }
        co_await engine::Seconds{1};
    }
}

void ConnectionVerifier::Update(bool reachable)
{
    hasConnection = reachable;
    if (writeMetadata) {
        writeMetadata("internet_connection", reachable ? "True" : "False");
    }
}

const StaticLocalizedText& ConnectionVerifier::NoInternetText()
{
    static const StaticLocalizedText text("Main/generic_no_internet");
    return text;
}

const StaticLocalizedText& ConnectionVerifier::LoadingText()
{
    static const StaticLocalizedText text("Main/loading_text");
    return text;
}

} // namespace foundation
