#pragma once

#include "core/types/hangar_id.h"

#include <string>

namespace economy {

/// What players call the hangar; the station where its season is closed. Its text form where the balance
/// doesn't know it.
std::string ToLocalizedName(core::HangarId hangar);

} // namespace economy
