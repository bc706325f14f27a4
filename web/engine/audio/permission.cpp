#include "engine/audio/permission.h"

#include <emscripten/emscripten.h>

#include <utility>

namespace {
std::function<void()> awaiting;
}

namespace engine {

void WhenSoundIsAllowed(std::function<void()> begin)
{
    awaiting = std::move(begin);
}

} // namespace engine

/// For the page: the player has touched it.
extern "C" EMSCRIPTEN_KEEPALIVE void AllowSound()
{
    if (const auto begin = std::exchange(awaiting, nullptr)) {
        begin();
    }
}
