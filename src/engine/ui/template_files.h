#pragma once

#include <pugixml.hpp>

#include <string>
#include <string_view>

/// The templates as they lie in the assets, each read once.
namespace engine::ui::TemplateFiles {

/// Its place among the assets.
std::string FileOf(std::string_view path);
/// Nothing when there is no such template. Throws TemplateError when it can't be read.
pugi::xml_node Find(std::string_view path);
/// While the game runs from its source tree: those that were edited are read again. False when none was.
bool ForgetEdited();

} // namespace engine::ui::TemplateFiles
