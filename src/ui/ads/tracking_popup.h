#pragma once

#include "services/consent/app_tracking_transparency_model.h"

namespace ui {

/// Tells the player in the game's own words what his device is about to ask him.
engine::Subscription ExplainTracking(services::AppTrackingTransparencyModel& consent);

} // namespace ui
