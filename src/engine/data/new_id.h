#pragma once

#include <cstdint>
#include <string>

namespace engine {

/// A random identifier of 32 lower-case hexadecimal digits.
std::string NewId();

/// The same in groups of 8, 4, 4, 4 and 12 joined by hyphens.
std::string NewGuid();

/// Makes the identifiers that follow on this thread repeatable.
void SeedIds(std::uint64_t seed);

} // namespace engine
