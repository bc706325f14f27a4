#pragma once

#include <memory>
#include <vector>

namespace core {

/// Records that features hold on to while the list changes around them.
template <class T>
using RecordList = std::vector<std::shared_ptr<T>>;

} // namespace core
