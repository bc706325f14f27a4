/*
 * Sound needs no permission here, so the callback runs before this returns.
 */
#include "engine/audio/permission.h"

namespace engine {

void WhenSoundIsAllowed(std::function<void()> begin)
{
    begin();
}

} // namespace engine
