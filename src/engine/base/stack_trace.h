#pragma once

#include <string>

namespace engine {

/// The functions that are running on this thread, a line each, the innermost first.
std::string StackTrace();

/// Lines as the C library's `backtrace_symbols` writes them, with the names that the code has.
std::string NameFunctions(const std::string& stack);

} // namespace engine
