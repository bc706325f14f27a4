/*
 * Describes the interface as JSON for a player who has no screen to look at. Both commands let the
 * world present itself first, then ask the inspection functions and write into the object that
 * Control has already opened. The listing gives a short entry for each object, while the single
 * look adds its edges and the point where a finger would reach it.
 */
#include "engine/app/control_eyes.h"

#include "engine/scene/world.h"
#include "engine/ui/inspect.h"

#include <cmath>

namespace engine {

namespace {

// Leaves out what doesn't apply: no "usable" means that the object can't be touched, while false
// means that it can be touched but not used.
void Write(JsonWriter& answer, const ui::ObjectInfo& info)
{
    answer.BeginObject();
    answer.Key("name");
    answer.Text(info.object->Name());
    answer.Key("depth");
    answer.Int(info.depth);
    if (!info.text.empty()) {
        answer.Key("text");
        answer.Text(info.text);
    }
    if (info.touchable) {
        answer.Key("usable");
        answer.Bool(info.usable);
    }
    answer.EndObject();
}

} // namespace

void AddEyeCommands(Control& control)
{
    control.Add("tree", "[PATH]", [](const Arguments& words, JsonWriter& answer) {
        World::Current().Present();
        // The path is optional; without one, List gets null instead of an object. The words are
        // joined again, so spaces in a path are fine.
        Object* below = words.Count() > 0 ? &ui::FindActive(words.Rest(0)) : nullptr;
        answer.Key("objects");
        answer.BeginList();
        for (const ui::ObjectInfo& info : ui::List(below)) {
            Write(answer, info);
        }
        answer.EndList();
    });
    control.Add("get", "PATH", [](const Arguments& words, JsonWriter& answer) {
        World::Current().Present();
        Object& object = ui::FindActive(words.Rest(0));
        const ui::ObjectInfo info = ui::Describe(object);
        answer.Key("path");
        answer.Text(object.Path());
        answer.Key("text");
        answer.Text(ui::TextOn(object));
        // Unlike in the tree, these two are written in either case, also when they are false.
        answer.Key("touchable");
        answer.Bool(info.touchable);
        answer.Key("usable");
        answer.Bool(info.usable);
        const std::pair<const char*, float> place[] = {{"left", info.place.min.x},
                                                       {"bottom", info.place.min.y},
                                                       {"right", info.place.max.x},
                                                       {"top", info.place.max.y}};
        for (const auto& [name, value] : place) {
            answer.Key(name);
            // Edges are told in whole units, 12.6 as 13; the touch point below keeps its fraction.
            answer.Float(std::round(value));
        }
        // Reach is worked out for touchable objects alone. The answer then has either x and y or
        // the obstacle, never both.
        if (info.touchable) {
            const ui::Reach reach = ui::HowToTouch(object);
            answer.Key("reachable");
            answer.Bool(reach.point.has_value());
            if (reach.point) {
                answer.Key("x");
                answer.Float(reach.point->x);
                answer.Key("y");
                answer.Float(reach.point->y);
            } else {
                answer.Key("obstacle");
                answer.Text(reach.obstacle);
            }
        }
    });
}

} // namespace engine
