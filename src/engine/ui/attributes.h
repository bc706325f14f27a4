#pragma once

#include "engine/base/colour.h"
#include "engine/data/fields.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>
#include <string>
#include <string_view>

namespace engine::ui {

/// A colour by its code or its name in the palette (assets/templates/styles.xml), with "/0.5" for half as
/// opaque.
bool ReadColour(std::string_view text, Colour& value);
bool ReadNumbers(std::string_view text, float* values, std::size_t count);

// Attributes of templates are read like any text, but colours may also be given by name.
template <class T>
bool ReadAttribute(std::string_view text, T& value)
{
    using engine::ParseText;
    return ParseText(text, value);
}
inline bool ReadAttribute(std::string_view text, Colour& value)
{
    return ReadColour(text, value);
}
inline bool ReadAttribute(std::string_view text, std::optional<Colour>& value)
{
    return ReadColour(text, value.emplace());
}
inline bool ReadAttribute(std::string_view text, glm::vec2& value)
{
    return ReadNumbers(text, &value.x, 2);
}
inline bool ReadAttribute(std::string_view text, glm::vec3& value)
{
    return ReadNumbers(text, &value.x, 3);
}

enum class Attribute { Set, Unknown, Unfit };

template <class T>
Attribute SetAttribute(T& component, std::string_view name, std::string_view text)
{
    Attribute result = Attribute::Unknown;
    if constexpr (Described<T>) {
        ForEachField(component, [&](std::string_view field, auto& value) {
            if (field == name) {
                result = ReadAttribute(text, value) ? Attribute::Set : Attribute::Unfit;
            }
        });
    }
    return result;
}

} // namespace engine::ui
