#pragma once

#include "foundation/content/asset_bundle.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace foundation {

enum class AssetBundleResultCode : std::int64_t { Success = 0, Unknown = -1, NetworkError = -2 };

struct AssetBundleLoadResult {
    std::shared_ptr<const AssetBundle> Bundle;
    std::int64_t ErrorCode = 0; ///< an AssetBundleResultCode, or the status of the server's answer
    std::string Error;

    bool Failed() const { return ErrorCode != 0; }
    /// Only the connection is to blame.
    bool CanRetry() const;
};

/// A bundle on its way, together with what it depends on.
struct AssetBundleLoadOperation {
    std::string BundleName;
    std::string BundleUrl;
    AssetBundleLoadResult Result;
    bool IsDone = false;

    // With the dependencies; 0 until the sizes are announced.
    std::uint64_t LoadedBytes() const;
    std::uint64_t TotalBytes() const;

    // Of this bundle alone
    bool isReceived = false;
    std::uint64_t receivedBytes = 0;
    std::uint64_t announcedBytes = 0;
    std::vector<std::weak_ptr<AssetBundleLoadOperation>> dependencies; // two may depend on each other
};

/// Downloads bundles from one host and keeps them on this device. Everything runs on the main thread, on the
/// game's own runner.
namespace AssetBundleManager {

/// An address such as "https://host/bundles/", or a local "file://…/". Starts to load the list of bundles; a
/// second call only does so after a lost connection.
void Initialize(const std::string& host);
/// Nothing, and a line in the log, for a bundle that can't be had. One that failed only for want of a
/// connection is tried again.
std::shared_ptr<AssetBundleLoadOperation> LoadAssetBundle(const std::string& name);
/// Forgets everything in memory.
void Reset();

} // namespace AssetBundleManager

} // namespace foundation
