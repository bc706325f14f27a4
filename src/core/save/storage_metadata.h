#pragma once

#include "engine/base/date_time.h"

#include <string>
#include <utility>
#include <vector>

namespace core {

/// What the cloud's storage knows about a stored object.
struct StorageMetadata {
    std::string name;
    engine::DateTime creationTime;
    engine::DateTime updatedTime;
    std::vector<std::pair<std::string, std::string>> custom;
};

} // namespace core
