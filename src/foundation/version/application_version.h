#pragma once

#include "foundation/version/semantic_version.h"

namespace foundation {

/// The version of the running application.
const SemanticVersion& ApplicationVersion();

} // namespace foundation
