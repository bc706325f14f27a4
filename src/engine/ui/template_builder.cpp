#include "engine/ui/template_builder.h"

#include "engine/ui/element.h"
#include "engine/ui/parts.h"
#include "engine/ui/rect.h"
#include "engine/ui/template_files.h"
#include "engine/ui/text.h"

#include <algorithm>
#include <map>
#include <utility>

namespace engine::ui {

namespace {

/// The elements that the engine brings, with the components that each is made of. Further ones are templates
/// in widgets/.
const std::map<std::string_view, std::vector<std::string_view>> Basics{
    {"Element", {}},
    {"Canvas", {"Canvas"}},
    {"Box", {"Box"}},
    {"Panel", {"Box", "Layout"}},
    {"Row", {"Layout"}},
    {"Column", {"Layout"}},
    {"Grid", {"Layout"}},
    {"Wrap", {"Layout"}},
    {"Text", {"Text"}},
    {"Picture", {"Picture"}},
    {"Button", {"Box", "Layout", "Button"}},
    {"TouchArea", {"TouchArea"}},
    {"Toggle", {"Toggle"}},
    {"Slider", {"Slider"}},
    {"Bar", {"Layout", "Bar"}},
    {"Scroll", {"ScrollView"}},
    {"TextField", {"Box", "Layout", "TextField"}},
};

Attributes Own(pugi::xml_node node, const Attributes& more)
{
    Attributes own;
    for (const pugi::xml_attribute attribute : node.attributes()) {
        own.emplace_back(attribute.name(), attribute.value());
    }
    for (const auto& [name, value] : more) {
        const auto before = std::ranges::find(own, name, &Attributes::value_type::first);
        const bool isAdded = name == "style" && before != own.end();
        SetIn(own, name, isAdded ? before->second + " " + value : value);
    }
    return own;
}

} // namespace

TemplateBuilder::TemplateBuilder(std::string templatePath)
    : path(std::move(templatePath)), file(TemplateFiles::FileOf(path))
{
}

TemplateBuilder::TemplateBuilder(std::string templatePath, std::span<const Ref<Object>> existing)
    : TemplateBuilder(std::move(templatePath))
{
    dressing = existing;
}

Object& TemplateBuilder::Build(pugi::xml_node node, Object* parent, bool active)
{
    // A root without a name of its own is called like its file.
    Attributes called;
    if (!node.attribute("name")) {
        called.emplace_back("name", path.substr(path.rfind('/') + 1));
    }
    Object& made = Element(node, called, parent, active);
    for (const auto& [component, name, type] : binding) {
        Parts parts(component->Owner(), file + ": " + name);
        type->bind(*component, parts);
    }
    return made;
}

void TemplateBuilder::Fail(const std::string& what) const
{
    throw TemplateError(file + ": " + what);
}

Object& TemplateBuilder::Element(pugi::xml_node node, const Attributes& more, Object* parent, bool active)
{
    const std::string kind = node.name();
    const Attributes own = Own(node, more);
    const auto basic = Basics.find(kind);
    const bool isPlain = kind == "Object";
    if (basic == Basics.end() && !isPlain) {
        return Widget(node, own, parent, active);
    }

    Object& object = Take(kind, parent, isPlain);
    if (!dressing && !isPlain) {
        for (const std::string_view component : basic->second) {
            AddComponent(component, object);
        }
    }
    Attributes all;
    if (Styles::Has(kind)) {
        Styles::Collect(kind, all);
    }
    std::string label;
    Attributes ofParts;
    bool activeSelf = true;
    for (const auto& [name, value] : own) {
        if (name == "style" && !Styles::Collect(value, all)) {
            Fail("there is no style \"" + value + "\"");
        }
    }
    for (const auto& [name, value] : own) {
        if (name == "label") {
            label = value;
        } else if (name.find('.') != std::string::npos) {
            ofParts.emplace_back(name, value);
        } else if (name == "active") {
            activeSelf = value != "false";
        } else if (name != "style") {
            SetIn(all, name, value);
        }
    }
    // A style may say how words on its elements look.
    const auto styled = std::ranges::find(all, "label", &Attributes::value_type::first);
    if (styled != all.end()) {
        label = label.empty() ? styled->second : label;
        all.erase(styled);
    }
    DressOrFail(object, all, own);
    const std::string outer = std::exchange(labelStyle, label.empty() ? "t3" : label);
    Content(node, object);
    labelStyle = outer;
    DressParts(object, ofParts);
    if (!dressing && parent) {
        object.SetActive(activeSelf && active);
    }
    return object;
}

Object& TemplateBuilder::Widget(pugi::xml_node node, Attributes own, Object* parent, bool active)
{
    const std::string kind = node.name();
    const pugi::xml_node widget = TemplateFiles::Find("widgets/" + kind);
    if (!widget) {
        Fail("there is no element <" + kind + ">");
    }
    if (std::ranges::find(own, "name", &Attributes::value_type::first) == own.end()) {
        own.emplace_back("name", kind);
    }
    Object& made = Element(widget, own, parent, active);
    Content(node, made);
    return made;
}

Object& TemplateBuilder::Take(const std::string& name, Object* parent, bool isPlain)
{
    Object* object = nullptr;
    if (dressing) {
        object = elements.size() < dressing->size() ? (*dressing)[elements.size()].Get() : nullptr;
        if (!object) {
            Fail("the tree has changed: it is seen anew the next time it opens");
        }
    } else if (isPlain) {
        object = &Object::Create(name, parent, false);
    } else {
        Rect& rect = Rect::Create(name, parent, false);
        Placement place;
        place.fitWidth = place.fitHeight = true;
        rect.SetPlace(place);
        object = &rect.Owner();
    }
    elements.emplace_back(object);
    return *object;
}

void TemplateBuilder::DressOrFail(Object& object, const Attributes& all, const Attributes& own) const
{
    std::vector<std::string> unknown;
    try {
        unknown = Dress(object, all);
    } catch (const TemplateError& error) {
        Fail(object.Name() + ": " + error.what());
    }
    // A style may serve many kinds of elements; what is written at the element itself must mean
    // something.
    for (const std::string& name : unknown) {
        if (std::ranges::find(own, name, &Attributes::value_type::first) != own.end()) {
            Fail(object.Name() + " has no attribute \"" + name + "\"");
        }
    }
}

// Such as Price.text="85K".
void TemplateBuilder::DressParts(Object& object, const Attributes& ofParts) const
{
    for (const auto& [name, value] : ofParts) {
        const std::size_t dot = name.find('.');
        Object* part = object.Child(name.substr(0, dot));
        if (!part) {
            Fail("there is no part for \"" + name + "\"");
        }
        const Attributes one{{name.substr(dot + 1), value}};
        if (one[0].first == "style") {
            ApplyStyle(*part, value);
        } else {
            DressOrFail(*part, one, one);
        }
    }
}

void TemplateBuilder::Content(pugi::xml_node node, Object& object)
{
    for (const pugi::xml_node child : node.children()) {
        if (child.type() == pugi::node_pcdata) {
            Words(child.value(), object);
        } else if (child.type() != pugi::node_element) {
            continue;
        } else if (!Basics.contains(child.name()) && ComponentType::All().contains(child.name())) {
            if (!dressing) {
                Behaviour(child, object);
            }
        } else {
            Element(child, {}, &object, true);
        }
    }
}

void TemplateBuilder::Words(const char* words, Object& object)
{
    if (Text* text = object.Get<Text>()) {
        text->text = words;
        text->Refresh();
        return;
    }
    Object& label = Take("Label", &object, false);
    if (!dressing) {
        AddComponent("Text", label);
    }
    Attributes all;
    if (!Styles::Collect(labelStyle, all)) {
        Fail("there is no style \"" + labelStyle + "\"");
    }
    SetIn(all, "text", words);
    Dress(label, all);
    if (!dressing) {
        label.SetActive(true);
    }
}

Component& TemplateBuilder::AddComponent(std::string_view name, Object& object)
{
    const auto type = ComponentType::All().find(name);
    if (type == ComponentType::All().end()) {
        Fail("there is no component " + std::string(name));
    }
    Component& component = type->second.add(object);
    if (type->second.bind) {
        binding.push_back({&component, std::string(name), &type->second});
    }
    return component;
}

void TemplateBuilder::Behaviour(pugi::xml_node node, Object& object)
{
    Component& component = AddComponent(node.name(), object);
    const ComponentType& type = ComponentType::All().find(node.name())->second;
    for (const pugi::xml_attribute attribute : node.attributes()) {
        if (type.set(component, attribute.name(), attribute.value()) != Attribute::Set) {
            Fail(std::string(node.name()) + " can't take " + attribute.name() + "=\"" + attribute.value() +
                 "\"");
        }
    }
}

} // namespace engine::ui
