#include "core/save/game_save_file.h"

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

} // namespace core
