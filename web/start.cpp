// What the page calls, beside the frames and the keyboard.
#include "core/session.h"
#include "economy/player/player.h"
#include "engine/app/application.h"
#include "engine/app/window.h"
#include "engine/base/calm.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/touch.h"

#include <SDL_events.h>
#include <emscripten/emscripten.h>

#include <string>

// The compiler is newer than the tool that makes the page, and names main() otherwise than that expects.
extern "C" int __main_argc_argv(int count, char** words); // NOLINT(bugprone-reserved-identifier)
extern "C" int Start(int count, char** words) __asm__("main");
int Start(int count, char** words)
{
    const int code = __main_argc_argv(count, words);
    if (code != 0) {
        EM_ASM({ Module.onFailure(); });
    }
    return code;
}

extern "C" {

/// Shares of the picture's height that notches and system bars cover.
EMSCRIPTEN_KEEPALIVE void CoverEdges(float top, float bottom)
{
    engine::ui::SetInsets({top, bottom});
}

EMSCRIPTEN_KEEPALIVE void PreferCalm(bool calm)
{
    engine::PrefersCalm() = calm;
}

EMSCRIPTEN_KEEPALIVE void GoBack()
{
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_AC_BACK;
    SDL_PushEvent(&event);
}

EMSCRIPTEN_KEEPALIVE void CancelFinger(int number)
{
    engine::input::Touches::Get().Cancel(engine::input::FingerOf(number));
}

/// What may have cost the player money.
EMSCRIPTEN_KEEPALIVE int SpaceCash()
{
    const auto* player = core::Find<economy::Player>();
    return player ? player->hardCurrencyWallet.Current() : 0;
}

/// Answers a command of control mode.
EMSCRIPTEN_KEEPALIVE const char* Ask(const char* command)
{
    static std::string answer;
    answer = engine::Application::Current().Commands().Answer(command);
    return answer.c_str();
}
}
