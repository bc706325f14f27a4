#pragma once

#include "engine/data/assets.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The whole file, or nothing when there is none. Throws std::system_error when it exists but can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// Who on this machine may read a file.
enum class Readers { Everybody, OwnerAlone };

/// Replaces the file in one step: whatever happens on the way, the path holds the old content or the new one,
/// whole and on disk. Makes missing folders. Throws std::system_error; on a full disk with
/// std::errc::no_space_on_device or the quota's error (see IsDiskFull).
void WriteFile(const std::filesystem::path& path, std::string_view content,
               Readers readers = Readers::Everybody);

bool IsDiskFull(const std::error_code& error);

/// What WriteFile writes to before the last step.
std::filesystem::path TemporaryPath(const std::filesystem::path& path);

/// Where to keep a file that something else is to replace: beside it, under a name that is still free, such
/// as save.json.damaged2.
std::filesystem::path PathBeside(const std::filesystem::path& path, std::string_view ending);

/// Where saves and preferences of this user lie. Starts as the user's data directory for `application`;
/// `--data` replaces it. Set it before anything is read.
std::filesystem::path DefaultDataFolder(std::string_view application);
const std::filesystem::path& DataFolder();
void SetDataFolder(std::filesystem::path folder);

} // namespace engine
