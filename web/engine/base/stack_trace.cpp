#include "engine/base/stack_trace.h"

#include <emscripten/emscripten.h>

#include <cstdlib>
#include <memory>

namespace engine {

std::string StackTrace()
{
    const std::unique_ptr<char, void (*)(void*)> stack(static_cast<char*>(EM_ASM_PTR({
                                                           return stringToNewUTF8(new Error().stack ?? "");
                                                       })),
                                                       std::free);
    return stack.get();
}

std::string NameFunctions(const std::string& stack)
{
    return stack; // the browser knows of none but numbers
}

} // namespace engine
