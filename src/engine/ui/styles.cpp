#include "engine/ui/styles.h"

#include "engine/data/file.h"
#include "engine/ui/attributes.h"
#include "engine/ui/element.h"
#include "engine/ui/look.h"
#include "engine/ui/parts.h"

#include <pugixml.hpp>

#include <algorithm>
#include <map>

namespace engine::ui {

namespace {

struct Sheet {
    std::map<std::string, Attributes, std::less<>> styles;
    std::map<std::string, Colour, std::less<>> palette;

    Sheet()
    {
        const auto text = ReadAsset("templates/styles.xml");
        if (!text) {
            return;
        }
        pugi::xml_document document;
        const pugi::xml_parse_result read = document.load_string(text->c_str());
        if (!read) {
            throw TemplateError("styles.xml: " + std::string(read.description()));
        }
        for (const pugi::xml_node node : document.document_element()) {
            if (node.name() == std::string_view("Palette")) {
                for (const pugi::xml_attribute colour : node.attributes()) {
                    if (!ParseText(colour.value(), palette[colour.name()])) {
                        throw TemplateError("styles.xml: " + std::string(colour.name()) + " isn't a colour");
                    }
                }
            } else {
                Attributes& attributes = styles[node.attribute("name").value()];
                for (const pugi::xml_attribute attribute : node.attributes()) {
                    if (attribute.name() != std::string_view("name")) {
                        attributes.emplace_back(attribute.name(), attribute.value());
                    }
                }
            }
        }
    }
};

Sheet& Current()
{
    static Sheet sheet;
    return sheet;
}

} // namespace

void SetIn(Attributes& attributes, std::string_view name, std::string_view value)
{
    const auto known = std::ranges::find(attributes, name, &Attributes::value_type::first);
    if (known != attributes.end()) {
        known->second = value;
    } else {
        attributes.emplace_back(name, value);
    }
}

bool Styles::Collect(std::string_view names, Attributes& attributes)
{
    while (!names.empty()) {
        const std::size_t end = std::min(names.find(' '), names.size());
        const std::string_view name = names.substr(0, end);
        names.remove_prefix(std::min(end + 1, names.size()));
        if (name.empty()) {
            continue;
        }
        const auto style = Current().styles.find(name);
        if (style == Current().styles.end()) {
            return false;
        }
        for (const auto& [attribute, value] : style->second) {
            if (attribute == "style") {
                if (!Collect(value, attributes)) {
                    return false;
                }
            } else {
                SetIn(attributes, attribute, value);
            }
        }
    }
    return true;
}

bool Styles::Has(std::string_view name)
{
    return Current().styles.contains(name);
}

std::vector<std::string> Styles::Names()
{
    std::vector<std::string> names;
    for (const auto& [name, attributes] : Current().styles) {
        names.push_back(name);
    }
    return names;
}

void Styles::Reload()
{
    Current() = Sheet();
}

void ApplyStyle(Object& element, std::string_view names)
{
    Attributes attributes;
    if (!Styles::Collect(names, attributes)) {
        throw TemplateError("There is no style \"" + std::string(names) + "\"");
    }
    Dress(element, attributes);
}

bool ReadColour(std::string_view text, Colour& value)
{
    const std::size_t slash = text.find('/');
    const std::string_view name = text.substr(0, slash);
    if (!name.starts_with('#')) {
        const auto known = Current().palette.find(name);
        if (known == Current().palette.end()) {
            return false;
        }
        value = known->second;
    } else if (!ParseText(name, value)) {
        return false;
    }
    float alpha = 1;
    if (slash != std::string_view::npos && !engine::ParseText(text.substr(slash + 1), alpha)) {
        return false;
    }
    value.a *= alpha;
    return true;
}

bool ReadNumbers(std::string_view text, float* values, std::size_t count)
{
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t end = std::min(text.find(' '), text.size());
        if (!engine::ParseText(text.substr(0, end), values[i])) {
            return false;
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return text.empty();
}

bool ParseText(std::string_view text, Gradient& value)
{
    const std::size_t space = text.find(' ');
    if (!ReadColour(text.substr(0, space), value.top)) {
        return false;
    }
    value.bottom = value.top;
    return space == std::string_view::npos || ReadColour(text.substr(space + 1), value.bottom);
}

bool ParseText(std::string_view text, Shadow& value)
{
    value = {};
    const std::size_t colour = text.rfind(' ');
    if (text == "none") {
        return true;
    }
    float numbers[3];
    if (colour == std::string_view::npos || !ReadNumbers(text.substr(0, colour), numbers, 3)) {
        return false;
    }
    value = {numbers[0], numbers[1], numbers[2], {}};
    return ReadColour(text.substr(colour + 1), value.colour);
}

} // namespace engine::ui
