#include "engine/ui/templates.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/ui/element.h"
#include "engine/ui/rect.h"
#include "engine/ui/text.h"

#include <pugixml.hpp>

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <span>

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

struct Document {
    pugi::xml_document xml;
    std::filesystem::file_time_type written;
};

std::map<std::string, std::unique_ptr<Document>, std::less<>>& Documents()
{
    static std::map<std::string, std::unique_ptr<Document>, std::less<>> documents;
    return documents;
}

std::string FileOf(std::string_view path)
{
    return "templates/" + std::string(path) + ".xml";
}

/// Nothing when there is no such file.
pugi::xml_node Find(std::string_view path)
{
    const auto known = Documents().find(path);
    if (known != Documents().end()) {
        return known->second->xml.document_element();
    }
    const auto text = ReadAsset(FileOf(path));
    if (!text) {
        return {};
    }
    auto document = std::make_unique<Document>();
    const pugi::xml_parse_result read =
        document->xml.load_string(text->c_str(), pugi::parse_default | pugi::parse_trim_pcdata);
    if (!read) {
        const auto line = std::count(text->begin(), text->begin() + read.offset, '\n') + 1;
        throw TemplateError(FileOf(path) + ", line " + std::to_string(line) + ": " + read.description());
    }
    if (AssetsAreSources()) {
        document->written = std::filesystem::last_write_time(AssetPath(FileOf(path)));
    }
    return (Documents()[std::string(path)] = std::move(document))->xml.document_element();
}

/// A tree made from a template, with its elements in the order of the file.
struct Made {
    std::string path;
    std::vector<Ref<Object>> elements;
};

std::vector<Made>& LiveTrees()
{
    static std::vector<Made> trees;
    return trees;
}

/// Makes a template's tree, or puts the template's attributes on a tree that was made before.
class Builder {
public:
    explicit Builder(std::string templatePath) : path(std::move(templatePath)) {}
    Builder(std::string templatePath, std::span<const Ref<Object>> existing)
        : path(std::move(templatePath)), dressing(existing)
    {
    }

    std::vector<Ref<Object>> elements;

    Object& Build(pugi::xml_node node, Object* parent, bool active)
    {
        file = FileOf(path);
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

private:
    struct Binding {
        Component* component;
        std::string name;
        const ComponentType* type;
    };

    [[noreturn]] void Fail(const std::string& what) const { throw TemplateError(file + ": " + what); }

    Object& Take(const std::string& name, Object* parent, bool isPlain)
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

    static Attributes Own(pugi::xml_node node)
    {
        Attributes attributes;
        for (const pugi::xml_attribute attribute : node.attributes()) {
            attributes.emplace_back(attribute.name(), attribute.value());
        }
        return attributes;
    }

    /// `more`: what the place of use adds to a widget's own attributes.
    Object& Element(pugi::xml_node node, const Attributes& more, Object* parent, bool active)
    {
        const std::string kind = node.name();
        Attributes own = Own(node);
        for (const auto& [name, value] : more) {
            if (name == "style") {
                const auto before = std::ranges::find(own, name, &Attributes::value_type::first);
                SetIn(own, name, before != own.end() ? before->second + " " + value : value);
            } else {
                SetIn(own, name, value);
            }
        }
        const auto basic = Basics.find(kind);
        const bool isPlain = kind == "Object";
        if (basic == Basics.end() && !isPlain) {
            const pugi::xml_node widget = Find("widgets/" + kind);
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
        if (!dressing && parent) {
            object.SetActive(activeSelf && active);
        }
        return object;
    }

    void DressOrFail(Object& object, const Attributes& all, const Attributes& own) const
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

    void Content(pugi::xml_node node, Object& object)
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

    /// Words inside an element: the text itself, or a label on it.
    void Words(const char* words, Object& object)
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

    Component& AddComponent(std::string_view name, Object& object)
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

    void Behaviour(pugi::xml_node node, Object& object)
    {
        Component& component = AddComponent(node.name(), object);
        const ComponentType& type = ComponentType::All().find(node.name())->second;
        for (const pugi::xml_attribute attribute : node.attributes()) {
            if (type.set(component, attribute.name(), attribute.value()) != Attribute::Set) {
                Fail(std::string(node.name()) + " can't take " + attribute.name() + "=\"" +
                     attribute.value() + "\"");
            }
        }
    }

    std::string path;
    std::string file;
    std::optional<std::span<const Ref<Object>>> dressing;
    std::vector<Binding> binding;
    std::string labelStyle = "t3";
};

} // namespace

Object& Templates::Make(std::string_view path, Object* parent, bool active)
{
    const pugi::xml_node node = Find(path);
    if (!node) {
        throw TemplateError("There is no template " + FileOf(path));
    }
    Builder builder{std::string(path)};
    Object* made = nullptr;
    try {
        made = &builder.Build(node, parent, false);
    } catch (...) {
        if (!builder.elements.empty() && builder.elements.front()) {
            builder.elements.front()->DestroyNow();
        }
        throw;
    }
    if (AssetsAreSources()) {
        std::vector<Made>& trees = LiveTrees();
        if (trees.size() % 64 == 63) {
            std::erase_if(trees, [](const Made& tree) { return !tree.elements.front(); });
        }
        trees.push_back({std::string(path), std::move(builder.elements)});
    }
    made->SetActive(active && node.attribute("active").as_bool(true));
    return *made;
}

std::vector<std::string> Templates::All()
{
    std::vector<std::string> all;
    const std::filesystem::path root = AssetPath("templates");
    if (std::filesystem::exists(root)) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
            const std::string path =
                entry.path().lexically_relative(root).replace_extension().generic_string();
            if (entry.path().extension() == ".xml" && path != "styles") {
                all.push_back(path);
            }
        }
    }
    std::ranges::sort(all);
    return all;
}

void Templates::ReloadEdited()
{
    if (!AssetsAreSources()) {
        return;
    }
    std::error_code gone;
    const auto styles = std::filesystem::last_write_time(AssetPath("templates/styles.xml"), gone);
    static std::filesystem::file_time_type stylesWritten = styles;
    bool edited = !gone && styles != stylesWritten;
    std::erase_if(Documents(), [&](const auto& document) {
        const auto written = std::filesystem::last_write_time(AssetPath(FileOf(document.first)), gone);
        const bool stale = !gone && written != document.second->written;
        edited = edited || stale;
        return stale;
    });
    if (!edited) {
        return;
    }
    const auto attempt = [](const auto& what) {
        try {
            what();
        } catch (const std::exception& error) {
            Log::Warning("[Templates] {}", error.what());
        }
    };
    if (styles != stylesWritten) {
        stylesWritten = styles;
        attempt(Styles::Reload);
    }
    std::vector<Made>& trees = LiveTrees();
    std::erase_if(trees, [](const Made& tree) { return !tree.elements.front(); });
    for (const Made& tree : trees) {
        attempt([&tree] {
            if (const pugi::xml_node node = Find(tree.path)) { // none: it was deleted
                Builder(tree.path, tree.elements).Build(node, nullptr, true);
            }
        });
    }
    Log::Info("[Templates] Reloaded");
}

} // namespace engine::ui
