/*
 * Passes an address to SDL only if it begins with one of three schemes, compared case-sensitively;
 * a refused one is logged and goes no further.
 */
#include "engine/app/open_url.h"

#include "engine/base/log.h"

#include <SDL.h>

#include <string_view>

namespace engine {

bool OpenUrl(const std::string& url)
{
    const auto begins = [&](std::string_view scheme) { return url.starts_with(scheme); };
    if (!begins("https://") && !begins("http://") && !begins("mailto:")) {
        Log::Error("Refused to open {}", url);
        return false;
    }
    return SDL_WasInit(SDL_INIT_VIDEO) != 0 && SDL_OpenURL(url.c_str()) == 0;
}

} // namespace engine
