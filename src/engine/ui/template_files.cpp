#include "engine/ui/template_files.h"

#include "engine/data/assets.h"
#include "engine/ui/parts.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>

namespace engine::ui::TemplateFiles {

namespace {

struct Document {
    pugi::xml_document xml;
    std::filesystem::file_time_type written;
};

std::map<std::string, std::unique_ptr<Document>, std::less<>>& Documents()
{
    static std::map<std::string, std::unique_ptr<Document>, std::less<>> documents;
    return documents;
}

} // namespace

std::string FileOf(std::string_view path)
{
    return "templates/" + std::string(path) + ".xml";
}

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

bool ForgetEdited()
{
    std::error_code gone;
    return std::erase_if(Documents(), [&](const auto& document) {
               const auto written = std::filesystem::last_write_time(AssetPath(FileOf(document.first)), gone);
               return !gone && written != document.second->written;
           }) > 0;
}

} // namespace engine::ui::TemplateFiles
