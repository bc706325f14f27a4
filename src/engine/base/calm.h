#pragma once

namespace engine {

/// Set for players whose system asks for less motion: shakes and flashes stay away then.
inline bool& PrefersCalm()
{
    static bool calm = false;
    return calm;
}

} // namespace engine
