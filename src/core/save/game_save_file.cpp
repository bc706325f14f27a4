#include "core/save/game_save_file.h"

#include "engine/base/log.h"

#include <algorithm>

namespace core {

GameSaveMetadata::GameSaveMetadata(const std::string& deviceId)
    : customDataKeys{DeviceIdKey}, customDataValues{deviceId}
{
}

void GameSaveMetadata::Update(const StorageMetadata& metadata)
{
    name = metadata.name;
    creationTime = metadata.creationTime;
    updatedTime = metadata.updatedTime;
    customDataKeys.clear();
    customDataValues.clear();
    for (const auto& [key, value] : metadata.custom) {
        customDataKeys.push_back(key);
        customDataValues.push_back(value);
    }
    hasValue = true;
}

std::optional<std::string> GameSaveMetadata::TryGetCustomData(std::string_view key) const
{
    const size_t place = std::ranges::find(customDataKeys, key) - customDataKeys.begin();
    if (place >= customDataKeys.size() || place >= customDataValues.size()) {
        return std::nullopt;
    }
    return customDataValues[place];
}

bool GameSaveMetadata::IsOlderThanCloud(const GameSaveMetadata* cloud) const
{
    return cloud && cloud->hasValue && updatedTime < cloud->updatedTime;
}

bool GameSaveMetadata::CloudDeviceChanged(const GameSaveMetadata* cloud) const
{
    if (!cloud || !cloud->hasValue) {
        return false;
    }
    if (const auto device = TryGetCustomData(DeviceIdKey)) {
        return device != cloud->TryGetCustomData(DeviceIdKey);
    }
    if (hasValue) {
        engine::Log::Error("Device metadata missing!");
    }
    return false;
}

bool GameSaveMetadata::ConflictsWithCloud(const GameSaveMetadata* cloud) const
{
    const bool older = IsOlderThanCloud(cloud);
    const bool deviceChanged = CloudDeviceChanged(cloud);
    engine::Log::Info("IsOlderThan {} DeviceChanged {}", older ? "True" : "False",
                      deviceChanged ? "True" : "False");
    return older || deviceChanged;
}

} // namespace core
