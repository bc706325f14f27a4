/*
 * Weighs where a bubble over the game hides the least. Crowd::Look gathers the bounds of what can
 * be read or used, Under turns an overlap with them into a cost, and FindHeight steps through the
 * room and keeps the cheapest height. The crowd is a snapshot, so it has to be taken anew once the
 * screen has changed.
 */
#include "tutorial/free_place.h"

#include "engine/scene/within.h"
#include "engine/ui/inspect.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace tutorial {

using engine::ui::Bounds;

namespace {

float Area(const Bounds& place)
{
    return place.IsEmpty() ? 0 : place.Size().x * place.Size().y;
}

} // namespace

Crowd Crowd::Look(const engine::Object& guide, engine::Object* popup)
{
    // Larger ones are backgrounds that take the taps beside everything else.
    constexpr float largest = 350'000;
    Crowd crowd;
    for (const engine::ui::ObjectInfo& element : engine::ui::List(popup)) {
        const float area = Area(element.place);
        if ((element.usable || !element.text.empty()) && area > 0 && area < largest &&
            !engine::IsWithin(element.object, guide)) {
            (element.text.empty() ? crowd.buttons : crowd.texts).push_back(element.place);
        }
    }
    return crowd;
}

float Crowd::Under(const Bounds& place) const
{
    // As a text of that size. Of a large one enough is left to tap.
    constexpr float wholeButton = 40'000;
    float hidden = 0;
    for (const Bounds& text : texts) {
        hidden += Area(text.Shared(place));
    }
    for (const Bounds& button : buttons) {
        // Squaring makes a slight overlap cheap: a quarter of a button counts 2,500, half of it
        // 10,000. Look lets in no bounds without area, which keeps the divisor above zero.
        const float share = Area(button.Shared(place)) / Area(button);
        hidden += wholeButton * share * share;
    }
    return hidden;
}

std::optional<float> FindHeight(const Crowd& crowd, const Bounds& bubble, Bounds room, float wanted,
                                const std::vector<Bounds>& needed)
{
    constexpr float step = 40;
    constexpr float perUnit = 15; // of the way from there
    const float half = bubble.Size().y / 2;
    std::optional<float> best;
    float least = std::numeric_limits<float>::max();
    for (float height = room.min.y + half; height <= room.max.y - half; height += step) {
        const Bounds place{{bubble.min.x, height - half}, {bubble.max.x, height + half}};
        // A unit away from the wanted height costs as much as 15 square units of hidden text, so
        // 6,000 of those are worth a move of up to 400 units.
        const float cost = crowd.Under(place) + perUnit * std::abs(height - wanted);
        if (cost < least &&
            std::ranges::none_of(needed, [&](const Bounds& each) { return !each.Shared(place).IsEmpty(); })) {
            least = cost;
            best = height;
        }
    }
    return best;
}

} // namespace tutorial
