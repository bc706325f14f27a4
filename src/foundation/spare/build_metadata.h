#pragma once

#include <string>

namespace foundation::CloudBuildMetadataInfo {

/// What the build service knows of this build, a line each. Empty where there is nothing to read.
std::string GetMetadata();

} // namespace foundation::CloudBuildMetadataInfo
