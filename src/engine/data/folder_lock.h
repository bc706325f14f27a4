#pragma once

#include <filesystem>

namespace engine {

/// Keeps a folder to one process. The lock goes with the process, however that ends.
class FolderLock {
public:
    /// Makes the folder when there is none. Where locks aren't to be had, as on some network drives, it does
    /// without.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    bool IsTaken() const { return taken; }

private:
    int file = -1;
    bool taken = false; // by another process
};

} // namespace engine
