#pragma once

#include <string>

namespace engine {

/// A name as the code writes it, of one as the compiler does. Any other text stays.
std::string Demangle(const char* name);

} // namespace engine
