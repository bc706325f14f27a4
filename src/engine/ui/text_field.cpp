#include "engine/ui/text_field.h"

#include "engine/scene/now.h"
#include "engine/ui/keyboard.h"
#include "engine/ui/text.h"

#include <algorithm>
#include <string>

namespace engine::ui {

namespace {
Ref<TextField> focused;

bool IsInsideLetter(char byte)
{
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}
} // namespace

TextField* TextField::Focused()
{
    return focused.Get();
}

void TextField::SetWritten(std::string_view to)
{
    written = to;
    Show();
}

void TextField::Show()
{
    Text* text = Owner().Find<Text>();
    if (!text) {
        return;
    }
    const bool writing = Focused() == this;
    text->markup = false;
    text->Area().SetAlpha(written.empty() && !writing ? 0.6f : 1);
    text->SetText(written.empty() && !writing ? hint : writing ? written + "|" : written);
}

void TextField::Focus()
{
    if (TextField* before = Focused()) {
        before->End();
    }
    focused = this;
    focusedAt = RealNow();
    input::ShowKeyboard({.text = written, .longest = longest, .numbers = numbers});
    Show();
}

void TextField::End()
{
    if (Focused() == this) {
        focused = nullptr;
        input::HideKeyboard();
        Show();
        OnEnd(written);
    }
}

void TextField::Type(std::string_view utf8)
{
    std::string typed(utf8);
    std::erase_if(typed, [&](char c) {
        return static_cast<unsigned char>(c) < ' ' ||
               (numbers && std::string_view("0123456789.-+eE").find(c) == std::string_view::npos);
    });
    std::size_t room = longest - std::min(longest, written.size());
    while (room < typed.size() && IsInsideLetter(typed[room])) {
        --room;
    }
    written += typed.substr(0, room);
    Show();
}

void TextField::Erase()
{
    while (!written.empty() && IsInsideLetter(written.back())) {
        written.pop_back();
    }
    if (!written.empty()) {
        written.pop_back();
    }
    Show();
}

void TextField::OnEnable()
{
    Part::OnEnable();
    subscriptions.Clear();
    subscriptions += input::Touches::Get().OnEnd.Subscribe([this](const input::Touch& touch) {
        // The tap on a button that has led here isn't a touch elsewhere.
        if (touch.pressed.Get() != &Owner() && touch.startTime >= focusedAt) {
            End();
        }
    });
    Show();
}

void TextField::OnDisable()
{
    Part::OnDisable();
    subscriptions.Clear();
    End();
}

} // namespace engine::ui
