/*
 * Reports the player's answer to the analytics first and then raises OnPermissionStatusChanged,
 * for which MeasuringManager may be waiting.
 */
#include "services/consent/app_tracking_transparency_model.h"

#include "services/analytics/events.h"

namespace services {

void AppTrackingTransparencyModel::Answer(bool isPermitted)
{
    if (isPermitted) {
        Analytics::AppTrackingTransparencyEnabled();
    } else {
        Analytics::AppTrackingTransparencyDisabled();
    }
    OnPermissionStatusChanged(isPermitted);
}

} // namespace services
