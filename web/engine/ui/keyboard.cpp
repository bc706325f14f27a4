#include "engine/ui/keyboard.h"

#include "engine/ui/text_field.h"

#include <emscripten/emscripten.h>

namespace engine::input {

void ShowKeyboard(const Writing& begun)
{
    EM_ASM({ Module.keyboard.show(UTF8ToString($0), $1, $2); }, begun.text.c_str(), begun.longest,
           begun.numbers);
}

void HideKeyboard()
{
    EM_ASM({ Module.keyboard.hide(); });
}

} // namespace engine::input

/// For the page: what its keyboard has written so far, corrections included.
extern "C" EMSCRIPTEN_KEEPALIVE void Write(const char* text)
{
    if (engine::ui::TextField* field = engine::ui::TextField::Focused()) {
        field->SetWritten("");
        field->Type(text);
    }
}

extern "C" EMSCRIPTEN_KEEPALIVE void EndWriting()
{
    if (engine::ui::TextField* field = engine::ui::TextField::Focused()) {
        field->End();
    }
}
