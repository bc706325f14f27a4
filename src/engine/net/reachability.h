#pragma once

#include <optional>

namespace engine {

/// Whether the device has any way out, told by its network interfaces alone: no request is made.
bool IsInternetReachable();
/// Pretends, for tests and for a look at the screens of an offline player; nothing ends the pretence.
void PretendReachability(std::optional<bool> reachable);

} // namespace engine
