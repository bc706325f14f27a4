/*
 * Finds objects by path and tells where they are seen, what they say and whether a touch would
 * reach them. FindAll follows the path, HowToTouch tries points of the visible part against Pick,
 * and FindTouchable joins the two and throws with the reason if nothing can be reached. Places are
 * given in units of the interface, so things in the world go through a camera first.
 */
#include "engine/ui/inspect.h"

#include "engine/render/camera.h"
#include "engine/render/render_list.h"
#include "engine/scene/within.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"
#include "engine/ui/pick.h"
#include "engine/ui/text.h"
#include "engine/ui/touch.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace engine::ui {

namespace {

/// Where a box in the world is seen.
Bounds SeenBox(const input::Collider& collider)
{
    // Starts inside out, so that the first corner seen sets both ends. If none is seen it stays
    // that way.
    Bounds bounds{glm::vec2(1e9f), glm::vec2(-1e9f)};
    for (const Camera* camera : RenderList::Of<Camera>()) {
        if (!(camera->mask & collider.Owner().layer)) {
            continue;
        }
        for (int corner = 0; corner < 8; ++corner) {
            // The three bits of the number choose the side on x, y and z: corner 5 is 1, 0, 1.
            const glm::vec3 share(corner & 1, corner >> 1 & 1, corner >> 2 & 1);
            const glm::vec3 local = collider.centre + collider.size * (share - 0.5f);
            const auto seen =
                camera->ToPicture(glm::vec3(collider.Owner().WorldMatrix() * glm::vec4(local, 1)));
            if (!seen.IsBehind()) {
                bounds.min = glm::min(bounds.min, FromPicture(seen.at));
                bounds.max = glm::max(bounds.max, FromPicture(seen.at));
            }
        }
        // The first camera whose mask takes in the object decides, even if it has the box behind
        // it.
        break;
    }
    return bounds;
}

// Climbs by rectangles. Null for an object without one, or when the topmost has no canvas.
const Canvas* RootCanvas(const Object& object)
{
    const Rect* top = object.rect;
    while (top && top->Parent()) {
        top = top->Parent();
    }
    return top ? top->Owner().Get<Canvas>() : nullptr;
}

Bounds PlaceOf(const Object& object)
{
    if (object.rect) {
        const Canvas* canvas = RootCanvas(object);
        const Bounds flat = object.rect->CanvasBounds();
        const Camera* camera = Camera::Main();
        if (!canvas || !canvas->IsInWorld() || !camera) {
            // On a flat canvas the bounds are in interface units already; a board without a main
            // camera can't be projected and gets them too.
            return flat;
        }
        const glm::mat4 toWorld = canvas->ToWorld();
        const auto onScreen = [&](glm::vec2 point) {
            return FromPicture(camera->ToPicture(glm::vec3(toWorld * glm::vec4(point, 0, 1))).at);
        };
        const glm::vec2 a = onScreen(flat.min);
        const glm::vec2 b = onScreen(flat.max);
        // Sorted again, because a board seen from behind or turned over swaps its ends.
        return {glm::min(a, b), glm::max(a, b)};
    }
    const auto* collider = object.Get<input::Collider>();
    return collider ? SeenBox(*collider) : Bounds{{0, 0}, {0, 0}};
}

/// What of an element is left after the masks around it.
Bounds VisiblePlace(const Object& object)
{
    Bounds place = PlaceOf(object).Shared(PictureBounds());
    // Cuts with the masks among the ancestors; the element's own mask concerns its content, not
    // itself.
    for (const Rect* above = object.rect ? object.rect->Parent() : nullptr; above; above = above->Parent()) {
        if (above->ClipsContent()) {
            place = place.Shared(PlaceOf(above->Owner()));
        }
    }
    return place;
}

/// "Row[2]" as a name and a number counted from 1; 0 without one.
std::pair<std::string_view, std::size_t> SplitIndex(std::string_view name)
{
    const std::size_t bracket = name.find('[');
    if (bracket == std::string_view::npos || !name.ends_with(']')) {
        return {name, 0};
    }
    std::size_t index = 0;
    // If no number can be read the index stays 0, so "Row[x]" counts as plain "Row".
    std::from_chars(name.data() + bracket + 1, name.data() + name.size() - 1, index);
    return {name.substr(0, bracket), index};
}

} // namespace

ObjectInfo Describe(Object& object)
{
    ObjectInfo info;
    info.object = &object;
    if (const auto* text = object.Get<Text>()) {
        info.text = text->Shown();
    }
    info.touchable = object.Get<input::TouchHandler>() != nullptr;
    // Things in the world have no rectangle that could switch them off, so a touch handler is
    // enough.
    info.usable = info.touchable && (!object.rect || object.rect->IsInteractableHere());
    info.place = PlaceOf(object);
    return info;
}

std::vector<ObjectInfo> List(Object* below)
{
    std::vector<ObjectInfo> all;
    // Takes itself as a parameter to call itself for the children. An inactive object ends the
    // branch, so what lies below it isn't listed either.
    const auto add = [&](auto& self, Object& object, int depth) -> void {
        if (!object.IsActive()) {
            return;
        }
        all.push_back(Describe(object));
        all.back().depth = depth;
        for (const auto& child : object.Children()) {
            self(self, *child, depth + 1);
        }
    };
    if (below) {
        add(add, *below, 0);
        return all;
    }
    for (const auto& scene : World::Current().Scenes()) {
        scene->Visit(
            [&](const Object& object) {
                auto& found = const_cast<Object&>(object);
                // Starts at topmost rectangles alone, since add goes on to their children and they
                // would be listed twice otherwise.
                if (object.rect && !object.rect->Parent()) {
                    add(add, found, 0);
                } else if (!object.rect && object.Get<input::TouchHandler>()) {
                    // Objects in the world are listed singly when they can be touched, without
                    // their children.
                    all.push_back(Describe(found));
                }
                return true;
            },
            false);
    }
    return all;
}

// Takes the path step by step, the finds of one step being the starts of the next. "Panel/Row[2]"
// gathers what is named Panel, then the Rows below those, and keeps the second. An empty path
// gives the scenes themselves.
std::vector<Object*> FindAll(std::string_view path)
{
    std::vector<Object*> from;
    for (const auto& scene : World::Current().Scenes()) {
        from.push_back(scene.get());
    }
    while (!path.empty()) {
        const std::size_t slash = std::min(path.find('/'), path.size());
        const auto [name, index] = SplitIndex(path.substr(0, slash));
        path.remove_prefix(std::min(slash + 1, path.size()));
        std::vector<Object*> found;
        for (const Object* start : from) {
            start->Visit(
                [&, wanted = name](const Object& object) {
                    // When one start lies within another, both come upon the same object, which
                    // must count once or the index would be off.
                    if (&object != start && object.Name() == wanted &&
                        std::ranges::find(found, &object) == found.end()) {
                        found.push_back(const_cast<Object*>(&object));
                    }
                    return true;
                },
                false);
        }
        if (index > 0) {
            // Counts through the finds of all starts together, not anew for each parent. Of three
            // Rows, 3 is the last and 4 leaves nothing.
            found = index <= found.size() ? std::vector{found[index - 1]} : std::vector<Object*>{};
        }
        from = std::move(found);
    }
    return from;
}

// Gives a point where a touch arrives, or else the reason why none does. The wished point is a
// share of the visible part: 0.25 in a place from 100 to 300 is 150.
Reach HowToTouch(Object& object, glm::vec2 best)
{
    if (!object.IsActive()) {
        return {{}, "is hidden"};
    }
    const Bounds place = VisiblePlace(object);
    if (place.IsEmpty()) {
        // Tells an element that is empty in itself from one that the masks or the edge of the
        // picture have cut away.
        return {{}, PlaceOf(object).IsEmpty() ? "has no size" : "is off the screen"};
    }
    // Then the middle, then whatever is left free.
    const Object* inTheWay = nullptr;
    for (const glm::vec2 share :
         {best, glm::vec2(0.5f), glm::vec2(0.25f, 0.5f), glm::vec2(0.75f, 0.5f), glm::vec2(0.5f, 0.25f),
          glm::vec2(0.5f, 0.75f), glm::vec2(0.1f, 0.5f), glm::vec2(0.9f, 0.5f)}) {
        const glm::vec2 point = place.min + place.Size() * share;
        const Object* hit = Pick(point);
        // A hit on something inside counts, and so does one on something around it, as when a
        // label is asked for and its button takes the touch.
        if (IsWithin(hit, object) || (hit && IsWithin(&object, *hit))) {
            return {point, {}};
        }
        // Keeps the first obstacle, the one met nearest to the wished point in the order of
        // trying.
        inTheWay = inTheWay ? inTheWay : hit;
    }
    return {{}, inTheWay ? "is behind " + inTheWay->Path() : "can't be touched"};
}

Object& FindActive(std::string_view path)
{
    const std::vector<Object*> found = FindAll(path);
    if (found.empty()) {
        throw std::invalid_argument("there is no active " + std::string(path));
    }
    // Several may match; the first one found is taken.
    return *found.front();
}

Object& FindTouchable(std::string_view path, glm::vec2& point)
{
    // Called for its exception, so that a path without a match is reported as such and not as an
    // obstacle.
    FindActive(path);
    std::string obstacle;
    for (Object* object : FindAll(path)) {
        const Reach reach = HowToTouch(*object);
        if (reach.point) {
            // Written on success alone; the caller's point is untouched when this throws.
            point = *reach.point;
            return *object;
        }
        // Keeps the reason of the first match, which is the one reported if the others fail too.
        obstacle = obstacle.empty() ? reach.obstacle : obstacle;
    }
    throw std::invalid_argument(std::string(path) + " " + obstacle);
}

std::string TextOn(const Object& object)
{
    std::string all;
    for (const Text* text : object.FindAll<Text>(false)) {
        const std::string& shown = text->Shown();
        // Empty texts are left out, as they would leave double spaces in the result.
        if (!shown.empty()) {
            all += (all.empty() ? "" : " ") + shown;
        }
    }
    return all;
}

} // namespace engine::ui
