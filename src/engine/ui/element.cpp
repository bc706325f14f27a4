/*
 * Turns attributes given as text into settings of an object, its rectangle and its components.
 * Dress offers a name to the object, then to the placement, then to the rectangle, until one takes
 * it, and to the registered components in any case. Placement values are gathered first and set
 * together at the end, because anchors, sides, lengths and pivot depend on one another. A value
 * that can't be read throws TemplateError, and what was set before it stays set.
 */
#include "engine/ui/element.h"

#include "engine/ui/rect.h"

#include <array>
#include <optional>
#include <typeindex>

namespace engine::ui {

namespace {

[[noreturn]] void Unfit(std::string_view name, std::string_view text)
{
    throw TemplateError("\"" + std::string(text) + "\" doesn't fit the attribute \"" + std::string(name) +
                        "\"");
}

// Callers get a value that was read or an exception that names the attribute, so they need no
// check of their own.
template <class T>
T Read(std::string_view name, std::string_view text)
{
    T value{};
    if (!ReadAttribute(text, value)) {
        Unfit(name, text);
    }
    return value;
}

/// "top", "bottom right", "centre" as shares of width and height.
glm::vec2 ReadPoint(std::string_view name, std::string_view text)
{
    // An axis that no word names stays in the middle: "top" gives 0.5, 1 and "bottom right" gives
    // 1, 0.
    glm::vec2 point{0.5f};
    for (std::string_view rest = text; !rest.empty();) {
        const std::size_t end = std::min(rest.find(' '), rest.size());
        const std::string_view word = rest.substr(0, end);
        // Drops the word with its space, and the limit keeps the last word, which has no space
        // after it, from running past the end.
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (word == "left") {
            point.x = 0;
        } else if (word == "right") {
            point.x = 1;
        } else if (word == "top") {
            point.y = 1;
        } else if (word == "bottom") {
            point.y = 0;
        } else if (word != "centre") {
            // Another word means that the whole text is to be read as two numbers, and what was
            // gathered so far is dropped.
            return Read<glm::vec2>(name, text);
        }
    }
    return point;
}

/// The attributes that say where an element lies and how large it is.
class PlacementReader {
public:
    // Begins with the placement the rectangle has, so that attributes left out keep their values.
    explicit PlacementReader(const Placement& start) : place(start) {}

    bool Take(std::string_view name, std::string_view text)
    {
        constexpr std::array<std::string_view, 4> sides{"left", "right", "bottom", "top"};
        if (name == "anchor") {
            place.anchorMin = place.anchorMax = place.pivot = ReadPoint(name, text);
        } else if (name == "pivot") {
            // Held back until Result, because an anchor or a side read later would overwrite it.
            pivot = ReadPoint(name, text);
        } else if (name == "x") {
            place.position.x = Read<float>(name, text);
        } else if (name == "y") {
            place.position.y = Read<float>(name, text);
        } else if (name == "width") {
            ReadLength(name, text, 0, place.fitWidth);
        } else if (name == "height") {
            ReadLength(name, text, 1, place.fitHeight);
        } else if (name == "minWidth") {
            place.minimum.x = Read<float>(name, text);
        } else if (name == "minHeight") {
            place.minimum.y = Read<float>(name, text);
        } else if (name == "grow") {
            place.grow = Read<float>(name, text);
        } else if (name == "floating") {
            place.floating = Read<bool>(name, text);
        } else if (const auto side = std::ranges::find(sides, name); side != sides.end()) {
            // The names stand in pairs, low side before high side, x before y; Result relies on
            // this when it looks up an axis at twice its number.
            insets[static_cast<std::size_t>(side - sides.begin())] = Read<float>(name, text);
        } else {
            return false;
        }
        changed = true;
        return true;
    }

    bool HasChanged() const { return changed; }

    // Shares come first, then the sides, which replace the anchors made from a share, and the
    // pivot last. It changes the gathered placement itself, so call it once: a second call could
    // move a share again.
    Placement Result()
    {
        for (int axis = 0; axis < 2; ++axis) {
            const std::optional<float>& low = insets[static_cast<std::size_t>(axis) * 2];
            const std::optional<float>& high = insets[static_cast<std::size_t>(axis) * 2 + 1];
            if (shares[axis] > 0) {
                // Places the share by its pivot: 50% around an anchor and pivot of 0.5 begins at
                // 0.25 and ends at 0.75.
                const float begin = place.anchorMin[axis] - place.pivot[axis] * shares[axis];
                place.anchorMin[axis] = begin;
                place.anchorMax[axis] = begin + shares[axis];
            }
            if (low && high) {
                place.anchorMin[axis] = 0;
                place.anchorMax[axis] = 1;
                // The size is what is added to the full span, so it is negative: 10 on the left
                // and 30 on the right give -40, and with a pivot of 0.5 the position is -10.
                place.size[axis] = -*low - *high;
                place.position[axis] = *low + place.pivot[axis] * place.size[axis];
            } else if (low || high) {
                // One side alone ties anchor and pivot to that edge: 20 from the right becomes
                // position -20 at 1.
                place.anchorMin[axis] = place.anchorMax[axis] = place.pivot[axis] = low ? 0.0f : 1.0f;
                place.position[axis] = low ? *low : -*high;
            }
        }
        if (pivot) {
            place.pivot = *pivot;
        }
        return place;
    }

private:
    void ReadLength(std::string_view name, std::string_view text, int axis, bool& fits)
    {
        // Clears what an earlier length on this axis left, so that "50%" followed by "200" ends as
        // a plain 200. With "fit" the stored size stays as it was.
        shares[axis] = 0;
        fits = text == "fit";
        if (text.ends_with('%')) {
            shares[axis] = Read<float>(name, text.substr(0, text.size() - 1)) / 100;
            place.size[axis] = 0;
        } else if (!fits) {
            place.size[axis] = Read<float>(name, text);
        }
    }

    Placement place;
    std::array<std::optional<float>, 4> insets;
    std::optional<glm::vec2> pivot;
    glm::vec2 shares{0};
    bool changed = false;
};

// Applies a value straight away, unlike the placement. False means that the name isn't one of
// these, so that Dress can go on asking.
bool DressRect(Rect& rect, std::string_view name, std::string_view text)
{
    if (name == "alpha") {
        rect.SetAlpha(Read<float>(name, text));
    } else if (name == "interactable") {
        rect.SetInteractable(Read<bool>(name, text));
    } else if (name == "grey") {
        rect.SetGrey(Read<bool>(name, text));
    } else if (name == "clip") {
        rect.SetClipsContent(Read<bool>(name, text));
    } else if (name == "ink") {
        rect.SetInk(Read<Colour>(name, text));
    } else if (name == "scale") {
        rect.SetScale(Read<float>(name, text));
    } else if (name == "angle") {
        rect.SetAngle(Read<float>(name, text));
    } else if (name == "origin") {
        rect.SetOrigin(ReadPoint(name, text));
    } else {
        return false;
    }
    return true;
}

// Position, angles and scale are taken here for objects without a rectangle; with one, "scale"
// passes on to DressRect.
bool DressObject(Object& object, std::string_view name, std::string_view text)
{
    if (name == "name") {
        object.SetName(std::string(text));
    } else if (name == "active") {
        object.SetActive(Read<bool>(name, text));
    } else if (name == "layer") {
        object.layer = Read<std::uint32_t>(name, text);
    } else if (!object.rect && name == "position") {
        object.SetPosition(Read<glm::vec3>(name, text));
    } else if (!object.rect && name == "angles") {
        object.SetAngles(Read<glm::vec3>(name, text));
    } else if (!object.rect && name == "scale") {
        object.SetScale(Read<float>(name, text));
    } else {
        return false;
    }
    return true;
}

} // namespace

std::map<std::string, ComponentType, std::less<>>& ComponentType::All()
{
    // Made at the first call, so that it is there for callers that run before other statics are
    // set up.
    static std::map<std::string, ComponentType, std::less<>> all;
    return all;
}

const ComponentType* ComponentType::Of(const Component& component)
{
    static std::map<std::type_index, const ComponentType*> known;
    // Built again when the number of types has changed. This counts on one name per type: a second
    // name for the same type would keep the sizes apart and rebuild the table at each call.
    if (known.size() != All().size()) {
        known.clear();
        for (const auto& [name, type] : All()) {
            // Entries of a std::map stay where they are when others are added, so these pointers
            // hold.
            known.emplace(*type.id, &type);
        }
    }
    // Looks for the exact type of the object, so a class derived from a registered one isn't found
    // by its base.
    const auto found = known.find(typeid(component));
    return found != known.end() ? found->second : nullptr;
}

std::vector<std::string> Dress(Object& element, const Attributes& attributes)
{
    std::vector<std::string> unknown;
    std::optional<PlacementReader> placement;
    if (element.rect) {
        placement.emplace(element.rect->Place());
    }
    std::vector<std::pair<Component*, const ComponentType*>> components;
    for (const auto& component : element.Components()) {
        if (const ComponentType* type = ComponentType::Of(*component)) {
            components.emplace_back(component.get(), type);
        }
    }
    for (const auto& [name, text] : attributes) {
        bool known = DressObject(element, name, text) || (placement && placement->Take(name, text)) ||
                     (element.rect && DressRect(*element.rect, name, text));
        // Asked even if the name is taken already, since several components may share it: "edge"
        // belongs to both a Box and a Bar.
        for (const auto& [component, type] : components) {
            const Attribute result = type->set(*component, name, text);
            if (result == Attribute::Unfit) {
                Unfit(name, text);
            }
            known = known || result == Attribute::Set;
        }
        if (!known) {
            unknown.push_back(name);
        }
    }
    if (placement && placement->HasChanged()) {
        // Left alone when no placement attribute came, so the rectangle isn't set again for
        // nothing.
        element.rect->SetPlace(placement->Result());
    }
    // Runs after the placement and the attributes are set, so that a refresh sees the final state
    // and not one in between.
    for (const auto& [component, type] : components) {
        // Screens have a Refresh too, for when they know what to show.
        if (type->refresh && dynamic_cast<const Part*>(component)) {
            type->refresh(*component);
        }
    }
    return unknown;
}

} // namespace engine::ui
