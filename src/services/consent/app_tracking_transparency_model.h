#pragma once

#include "engine/event/event.h"

namespace services {

/// Whether the player lets advertisers recognise him. On the platforms of today the device's own settings
/// have answered that before the game starts.
class AppTrackingTransparencyModel {
public:
    virtual ~AppTrackingTransparencyModel() = default;

    virtual bool IsConsentDefined() const { return true; }

    /// The answer, where the player is asked for it.
    engine::Event<bool> OnPermissionStatusChanged;
};

} // namespace services
