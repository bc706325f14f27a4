#pragma once

#include "engine/base/event.h"

#include <string>

namespace devtools {

/// Keeps the last lines of the log for where nobody sees standard error, until the subscription ends.
engine::Subscription KeepLog();
/// From any thread.
std::string LastLines();

} // namespace devtools
