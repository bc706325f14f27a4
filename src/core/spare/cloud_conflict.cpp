/*
 * Decides whether a local save conflicts with the cloud's: an older update time or a different
 * device id is enough. Both tests answer false for a null or unfilled cloud, so without a cloud
 * save there is no conflict. Apart from that, a debug lookup wraps a hand-placed save file in
 * fresh metadata.
 */
#include "core/spare/cloud_conflict.h"

#include "core/save/persistence_file_manager.h"
#include "engine/app/device.h"
#include "engine/base/log.h"

namespace core {

bool IsOlderThanCloud(const GameSaveMetadata& local, const GameSaveMetadata* cloud)
{
    // Equal times don't count as older.
    return cloud && cloud->hasValue && local.updatedTime < cloud->updatedTime;
}

bool CloudDeviceChanged(const GameSaveMetadata& local, const GameSaveMetadata* cloud)
{
    if (!cloud || !cloud->hasValue) {
        return false;
    }
    if (const auto device = local.TryGetCustomData(GameSaveMetadata::DeviceIdKey)) {
        return device != cloud->TryGetCustomData(GameSaveMetadata::DeviceIdKey);
    }
    // Filled metadata is expected to carry a device id, so its absence is logged, but it isn't
    // treated as a change.
    if (local.hasValue) {
        engine::Log::Error("Device metadata missing!");
    }
    return false;
}

bool ConflictsWithCloud(const GameSaveMetadata& local, const GameSaveMetadata* cloud)
{
    // Both tests run before the "or", so that the log shows both results even when the first
    // already decides.
    const bool older = IsOlderThanCloud(local, cloud);
    const bool deviceChanged = CloudDeviceChanged(local, cloud);
    engine::Log::Info("IsOlderThan {} DeviceChanged {}", older ? "True" : "False",
                      deviceChanged ? "True" : "False");
    return older || deviceChanged;
}

std::shared_ptr<GameSaveFile> GetDebugCloudSave()
{
    std::error_code missing;
    // With the error code, a folder that can't be opened gives an empty iteration instead of an
    // exception, and the result is nullptr.
    for (const auto& entry :
         std::filesystem::directory_iterator(PersistenceFileManager::GetFullPath(""), missing)) {
        const std::string name = entry.path().filename();
        if (name.find("CloudSave_") == name.npos) {
            continue;
        }
        engine::Log::Info("Reading from debug cloud save: {}", name);
        auto model = PersistenceFileManager::Read<GameSaveModel>(name);
        // An unreadable match ends the search; further files aren't tried.
        if (!model) {
            return nullptr;
        }
        return std::make_shared<GameSaveFile>(
            GameSaveFile{GameSaveMetadata(engine::DeviceModel()), std::move(*model)});
    }
    return nullptr;
}

} // namespace core
