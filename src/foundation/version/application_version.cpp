#include "foundation/version/application_version.h"

namespace foundation {

const SemanticVersion& ApplicationVersion()
{
    static const SemanticVersion version(COBALTLINE_VERSION); // from the build
    return version;
}

} // namespace foundation
