#pragma once

#include "engine/base/event.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

#include <string>
#include <string_view>

namespace engine::ui {

/// Makes a field to write in of its element: touched, it takes what the player types into the text inside it,
/// until Enter, Escape or a touch elsewhere.
class TextField : public Part, public input::TouchHandler {
public:
    /// The player has finished writing.
    Event<const std::string&> OnEnd;

    /// Shown while the field is empty.
    std::string hint;
    std::size_t longest = 40; ///< bytes
    /// Takes only what belongs to numbers.
    bool numbers = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("hint", self.hint);
        fields("longest", self.longest);
        fields("numbers", self.numbers);
        fields("written", self.written);
    }
    void Refresh() { Show(); }

    const std::string& Written() const { return written; }
    void SetWritten(std::string_view to);

    /// The field that is being written in.
    static TextField* Focused();
    void Focus();
    void End();
    /// Takes as many letters as there is room for.
    void Type(std::string_view utf8);
    void Erase();

    bool CatchesTouch() const override { return true; }
    void OnEnable() override;
    void OnDisable() override;
    void OnTap(input::Touch&) override { Focus(); }

private:
    void Show();

    std::string written;
    double focusedAt = 0;
};

} // namespace engine::ui
