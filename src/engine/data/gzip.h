#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

/// One gzip member with the strongest compression.
std::string Gzip(std::string_view text);

/// Throws std::runtime_error when the bytes are damaged or would unpack to more than the limit.
std::string Gunzip(std::string_view bytes, std::size_t limit = 64 << 20);

} // namespace engine
