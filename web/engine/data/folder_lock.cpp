#include "engine/data/folder_lock.h"

namespace engine {

/// The page itself sees to it that only one of its kind plays.
FolderLock::FolderLock(const std::filesystem::path&) : taken(file >= 0) {}

FolderLock::~FolderLock() = default;

} // namespace engine
