#pragma once

#include "engine/data/fields.h"

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <thread>

namespace engine {

/// Small settings of this device that aren't part of a save: whole numbers, floats and texts by key. A key
/// holds one of the three; asked for as another kind it counts as absent. Changes reach the disk with Commit.
/// Only the thread that made the store may touch it; another one gets a std::logic_error.
class Preferences {
public:
    explicit Preferences(std::filesystem::path file);

    int32_t GetInt(const std::string& key, int32_t absent = 0) const;
    float GetFloat(const std::string& key, float absent = 0) const;
    std::string GetText(const std::string& key, const std::string& absent = {}) const;
    bool Has(const std::string& key) const;

    void SetInt(const std::string& key, int32_t value);
    void SetFloat(const std::string& key, float value);
    void SetText(const std::string& key, std::string value);
    void Delete(const std::string& key);
    void DeleteAll();

    /// Hands the changes to the file queue, with those that the disk has refused before; without any it does
    /// nothing.
    void Commit();

private:
    struct Values {
        std::map<std::string, int32_t> ints;
        std::map<std::string, float> floats;
        std::map<std::string, std::string> texts;

        static void Describe(auto& self, auto& fields)
        {
            fields("ints", self.ints);
            fields("floats", self.floats);
            fields("texts", self.texts);
        }
    };

    void CheckThread() const;

    std::filesystem::path file;
    Values values;
    int changes = 0;
    std::shared_ptr<std::atomic<int>> changesOnDisk = std::make_shared<std::atomic<int>>(0);
    std::thread::id owner = std::this_thread::get_id();
};

/// The store of the running game, in its data folder.
Preferences& PlayerPreferences();

} // namespace engine
