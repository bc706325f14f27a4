#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A file that ships with the game, by its path below assets/, e.g. "texts/en.json". Nothing when there is
/// none.
std::optional<std::string> ReadAsset(std::string_view path);
/// False while the file is still on its way to the player, as in a page. Until then
/// its outline can be read: a model without its shapes, and the first bytes of a picture, which tell its
/// size.
bool IsAssetHere(std::string_view path);
/// The same for what he should see or hear by now: asking brings it sooner.
bool IsWantedAssetHere(std::string_view path);
/// Whether there is all that the player sees and hears first. A page starts the game before, which can be
/// built meanwhile.
bool IsFirstSceneHere();
std::filesystem::path AssetPath(std::string_view path);

/// The paths of the files directly in a folder of assets, in order of their names.
std::vector<std::string> ListAssets(std::string_view folder);

/// True while the game runs from its source tree, where assets may change under it.
bool AssetsAreSources();

} // namespace engine
