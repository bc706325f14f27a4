#pragma once

#include "engine/base/event.h"

namespace services {

/// Whether the player lets advertisers recognise him. On the platforms of today the device's own settings
/// have answered that before the game starts; one that asks brings a class of its own.
class AppTrackingTransparencyModel {
public:
    virtual ~AppTrackingTransparencyModel() = default;

    virtual bool IsConsentDefined() const { return true; }
    virtual bool HasPermission() const { return false; }

    /// The time has come to ask, if there is something to ask: OnPopupShow, then the device.
    virtual void Initialize() {}
    /// The device's own question.
    virtual void ForceAskForPermission() {}

    /// The player is to be told first what he will be asked.
    engine::Event<> OnPopupShow;
    /// The answer, where the player is asked for it.
    engine::Event<bool> OnPermissionStatusChanged;

protected:
    void Answer(bool isPermitted);
};

} // namespace services
