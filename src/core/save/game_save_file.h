#pragma once

#include "core/save/game_save_model.h"
#include "core/save/storage_metadata.h"
#include "engine/data/date_json.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace core {

/// Which object of the cloud a save matches.
struct GameSaveMetadata {
    static constexpr const char* DeviceIdKey = "Device Id";
    static constexpr const char* UserIdKey = "User Id";

    bool hasValue = false; // filled from the cloud
    std::string name;
    engine::DateTime creationTime;
    engine::DateTime updatedTime;
    std::vector<std::string> customDataKeys;
    std::vector<std::string> customDataValues;

    GameSaveMetadata() = default;
    explicit GameSaveMetadata(const std::string& deviceId);
    explicit GameSaveMetadata(const StorageMetadata& metadata) { Update(metadata); }

    void Update(const StorageMetadata& metadata);

    std::optional<std::string> TryGetCustomData(std::string_view key) const;
    std::string GetCustomData(std::string_view key) const { return TryGetCustomData(key).value_or(""); }
    std::string DeviceId() const { return GetCustomData(DeviceIdKey); }
    std::string UserId() const { return GetCustomData(UserIdKey); }

    static void Describe(auto& self, auto& fields)
    {
        fields("hasValue", self.hasValue);
        fields("name", self.name);
        fields("creationTimeMillis", self.creationTime); // dates like all others, whatever the keys say
        fields("updatedtimeMillis", self.updatedTime);
        fields("customDataKeys", self.customDataKeys);
        fields("customDataValues", self.customDataValues);
    }
};

/// The save file as a whole.
struct GameSaveFile {
    GameSaveMetadata metadata;
    GameSaveModel model;

    static void Describe(auto& self, auto& fields)
    {
        fields("metadata", self.metadata);
        fields("model", self.model);
    }
    void AfterRead() const { model.CheckIsSave(); }
};

} // namespace core
