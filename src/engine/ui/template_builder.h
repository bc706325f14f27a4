#pragma once

#include "engine/base/ref.h"
#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <pugixml.hpp>

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine::ui {

/// Makes a template's tree, or puts the template's attributes on a tree that was made before.
class TemplateBuilder {
public:
    explicit TemplateBuilder(std::string templatePath);
    TemplateBuilder(std::string templatePath, std::span<const Ref<Object>> existing);

    /// Throws TemplateError for a mistake in the file.
    Object& Build(pugi::xml_node node, Object* parent, bool active);

    /// In the order of the file.
    std::vector<Ref<Object>> elements;

private:
    struct Binding {
        Component* component;
        std::string name;
        const ComponentType* type;
    };

    [[noreturn]] void Fail(const std::string& what) const;
    /// `more`: what the place of use adds to a widget's own attributes.
    Object& Element(pugi::xml_node node, const Attributes& more, Object* parent, bool active);
    Object& Widget(pugi::xml_node node, Attributes own, Object* parent, bool active);
    Object& Take(const std::string& name, Object* parent, bool isPlain);
    void DressOrFail(Object& object, const Attributes& all, const Attributes& own) const;
    void DressParts(Object& object, const Attributes& ofParts) const;
    void Content(pugi::xml_node node, Object& object);
    /// Words inside an element: the text itself, or a label on it.
    void Words(const char* words, Object& object);
    Component& AddComponent(std::string_view name, Object& object);
    void Behaviour(pugi::xml_node node, Object& object);

    std::string path;
    std::string file;
    std::optional<std::span<const Ref<Object>>> dressing;
    std::vector<Binding> binding;
    std::string labelStyle = "t3";
};

} // namespace engine::ui
