/*
 * Plays the game through typed commands by feeding touches, the back key and text to the input,
 * with frames run in between. A gesture puts the finger down, lets frames pass, lifts it and runs
 * one more frame in which the release is noticed. Places and times are worked out before the
 * finger goes down, so a wrong argument throws without leaving it pressed.
 */
#include "engine/app/control_fingers.h"

#include "engine/scene/world.h"
#include "engine/ui/inspect.h"
#include "engine/ui/pick.h"
#include "engine/ui/text_field.h"
#include "engine/ui/touch.h"

#include <cmath>
#include <stdexcept>

namespace engine {

namespace {

constexpr int Finger = 0;

/// A path, or two numbers that say where on the canvas.
glm::vec2 FindPlace(const Arguments& words, std::size_t count)
{
    // `count` is how many leading words name the place; `hold` keeps its last word for the
    // seconds. So `hold 540 960 2` presses at the point (540, 960), while `hold Play Button 2`
    // looks for the path `Play Button`.
    if (count == 2 && words.IsNumber(0) && words.IsNumber(1)) {
        return {words.Number(0), words.Number(1)};
    }
    std::string path = words.Text(0);
    for (std::size_t i = 1; i < count; ++i) {
        path += ' ' + words.Text(i);
    }
    glm::vec2 at{0};
    ui::FindTouchable(path, at);
    return at;
}

int FramesOf(double seconds)
{
    if (seconds < 0) {
        throw std::invalid_argument("time only goes forward");
    }
    // Sixty frames make a second, rounded up: 0.5 s gives 30 frames, 0.01 s gives 1, and 0 gives
    // none.
    return static_cast<int>(std::ceil(seconds * 60));
}

} // namespace

// The commands are called after this function has returned, so they hold copies of `step` and
// `settle`, not references.
void AddFingerCommands(Control& control, std::function<void()> step)
{
    using input::Touches;
    // Things in the world stand where they are seen, so this is worked out before a finger looks for them.
    const auto settle = [] { World::Current().Present(); };

    control.Add("tap", "PATH | X Y (1080 x 1920 in the middle, from the lower left)",
                [=](const Arguments& words, JsonWriter& answer) {
                    settle();
                    const glm::vec2 at = FindPlace(words, words.Count());
                    // Told before the touch, since the frames that follow may change or remove the
                    // object. With nothing there the fields are missing, but the finger still goes
                    // down.
                    if (Object* touched = ui::Pick(at)) {
                        answer.Key("touched");
                        answer.Text(touched->Path());
                        answer.Key("usable");
                        answer.Bool(ui::Describe(*touched).usable);
                    }
                    Touches::Get().Down(Finger, at);
                    // Without a frame between down and up, no frame would run while the finger is
                    // pressed.
                    step();
                    Touches::Get().Up(Finger);
                    step();
                });
    control.Add("hold", "PATH SECONDS", [=](const Arguments& words, JsonWriter&) {
        settle();
        // Without any words the index wraps round to a huge one, and Number throws as for a
        // missing argument.
        const int frames = FramesOf(words.Number(words.Count() - 1));
        Touches::Get().Down(Finger, FindPlace(words, words.Count() - 1));
        for (int i = 0; i < frames; ++i) {
            step();
        }
        Touches::Get().Up(Finger);
        step();
    });
    control.Add("drag", "X Y X Y SECONDS (as tap counts)", [=](const Arguments& words, JsonWriter&) {
        settle();
        const glm::vec2 from(words.Number(0), words.Number(1));
        const glm::vec2 to(words.Number(2), words.Number(3));
        // At least one, so that a drag of 0 seconds still moves and nothing is divided by zero.
        const int frames = std::max(1, FramesOf(words.Number(4)));
        Touches::Get().Down(Finger, from);
        step();
        // Starts at 1 because the frame above has shown the starting point. With 30 frames the
        // steps are 1/30, 2/30 and so on to exactly 1, so the finger is lifted at `to`.
        for (int i = 1; i <= frames; ++i) {
            Touches::Get().Move(Finger,
                                glm::mix(from, to, static_cast<float>(i) / static_cast<float>(frames)));
            step();
        }
        Touches::Get().Up(Finger);
        step();
    });
    control.Add("back", "", [=](const Arguments&, JsonWriter&) {
        Touches::Get().Back();
        step();
    });
    control.Add("type", "TEXT", [=](const Arguments& words, JsonWriter&) {
        // Checked first, as there is no field to type into when none has the focus.
        if (!ui::TextField::Focused()) {
            throw std::invalid_argument("no field is being written in");
        }
        ui::TextField::Focused()->Type(words.Rest(0));
        step();
    });
}

} // namespace engine
