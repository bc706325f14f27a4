#pragma once

#include "core/types/hangar_id.h"

#include <string>

namespace economy {

/// What players call the hangar. Its text form where the balance doesn't know it.
std::string ToLocalizedName(core::HangarId hangar);

} // namespace economy
