#include "engine/base/stack_trace.h"

#include <emscripten/emscripten.h>

namespace engine {

std::string StackTrace()
{
    std::string stack(emscripten_get_callstack(EM_LOG_JS_STACK, nullptr, 0), '\0');
    emscripten_get_callstack(EM_LOG_JS_STACK, stack.data(), static_cast<int>(stack.size()));
    return stack.c_str(); // without the zero behind it
}

std::string NameFunctions(const std::string& stack)
{
    return stack; // the browser knows of none but numbers
}

} // namespace engine
