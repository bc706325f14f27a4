#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "foundation/text/localized_text.h"

#include <functional>
#include <string_view>

namespace foundation {

/// Tells whether the device is online, and when that changes; looks once a second.
class ConnectionVerifier {
public:
    using MetadataWriter = std::function<void(std::string_view key, std::string_view value)>;

    /// The routine runs on the given component. The writer notes the state for crash reports.
    explicit ConnectionVerifier(engine::Component& itsHost, MetadataWriter writer = {});
    ~ConnectionVerifier() { watching.Stop(); }

    void Initialize();
    bool HasConnection() const { return hasConnection; }

    engine::Event<bool> OnConnectionStatusChanged;

    // What buttons show instead of their label.
    static const StaticLocalizedText& NoInternetText();
    static const StaticLocalizedText& LoadingText();

private:
    engine::Routine Watch();
    void Update(bool reachable);

    engine::Component& host;
    MetadataWriter writeMetadata;
    bool hasConnection = false;
    engine::RoutineHandle watching;
};

} // namespace foundation
