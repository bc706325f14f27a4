#include "engine/ui/templates.h"

#include "engine/base/log.h"
#include "engine/data/assets.h"
#include "engine/ui/template_builder.h"
#include "engine/ui/template_files.h"

#include <algorithm>
#include <filesystem>

namespace engine::ui {

namespace {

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

} // namespace

Object& Templates::Make(std::string_view path, Object* parent, bool active)
{
    const pugi::xml_node node = TemplateFiles::Find(path);
    if (!node) {
        throw TemplateError("There is no template " + TemplateFiles::FileOf(path));
    }
    TemplateBuilder builder{std::string(path)};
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
    const bool areStylesEdited = !gone && styles != stylesWritten;
    if (!TemplateFiles::ForgetEdited() && !areStylesEdited) {
        return;
    }
    const auto attempt = [](const auto& what) {
        try {
            what();
        } catch (const std::exception& error) {
            Log::Warning("[Templates] {}", error.what());
        }
    };
    if (areStylesEdited) {
        stylesWritten = styles;
        attempt(Styles::Reload);
    }
    std::vector<Made>& trees = LiveTrees();
    std::erase_if(trees, [](const Made& tree) { return !tree.elements.front(); });
    for (const Made& tree : trees) {
        attempt([&tree] {
            if (const pugi::xml_node node = TemplateFiles::Find(tree.path)) { // none: it was deleted
                TemplateBuilder(tree.path, tree.elements).Build(node, nullptr, true);
            }
        });
    }
    Log::Info("[Templates] Reloaded");
}

} // namespace engine::ui
