#pragma once

#include "engine/base/event.h"

namespace services {

/// Reports every error that is logged, each line once a run, until the subscription ends.
engine::Subscription ReportErrors();

} // namespace services
