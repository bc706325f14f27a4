#include "engine/net/reachability.h"

#include <emscripten/emscripten.h>

namespace engine {

namespace {

std::optional<bool>& Pretended()
{
    static std::optional<bool> reachable;
    return reachable;
}

} // namespace

bool IsInternetReachable()
{
    return Pretended().value_or(
        EM_ASM_INT({ return typeof navigator == "object" && navigator.onLine ? 1 : 0; }));
}

void PretendReachability(std::optional<bool> reachable)
{
    Pretended() = reachable;
}

} // namespace engine
