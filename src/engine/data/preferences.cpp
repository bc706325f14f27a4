#include "engine/data/preferences.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/data/json.h"

#include <memory>
#include <stdexcept>

namespace engine {

namespace {

template <class T>
T Get(const std::map<std::string, T>& values, const std::string& key, const T& absent)
{
    const auto found = values.find(key);
    return found == values.end() ? absent : found->second;
}

} // namespace

Preferences::Preferences(std::filesystem::path path) : file(std::move(path))
{
    Files().Wait();
    std::string error;
    try {
        const auto text = ReadFile(file);
        if (!text || FromJson(*text, values, &error)) {
            return;
        }
    } catch (const std::system_error& problem) {
        error = problem.what();
    }
    Log::Warning("[Preferences] Can't be read and start afresh: {}", error);
    std::error_code failure;
    std::filesystem::rename(file, PathBeside(file, "damaged"), failure);
}

int32_t Preferences::GetInt(const std::string& key, int32_t absent) const
{
    CheckThread();
    return Get(values.ints, key, absent);
}

float Preferences::GetFloat(const std::string& key, float absent) const
{
    CheckThread();
    return Get(values.floats, key, absent);
}

std::string Preferences::GetText(const std::string& key, const std::string& absent) const
{
    CheckThread();
    return Get(values.texts, key, absent);
}

bool Preferences::Has(const std::string& key) const
{
    CheckThread();
    return values.ints.contains(key) || values.floats.contains(key) || values.texts.contains(key);
}

void Preferences::SetInt(const std::string& key, int32_t value)
{
    Delete(key);
    values.ints[key] = value;
}

void Preferences::SetFloat(const std::string& key, float value)
{
    Delete(key);
    values.floats[key] = value;
}

void Preferences::SetText(const std::string& key, std::string value)
{
    Delete(key);
    values.texts[key] = std::move(value);
}

void Preferences::Delete(const std::string& key)
{
    CheckThread();
    values.ints.erase(key);
    values.floats.erase(key);
    values.texts.erase(key);
    ++changes;
}

void Preferences::DeleteAll()
{
    CheckThread();
    values = {};
    ++changes;
}

void Preferences::Commit()
{
    CheckThread();
    if (changes != *changesOnDisk) {
        Files().Write(file, ToJson(values),
                      [onDisk = changesOnDisk, written = changes] { *onDisk = written; });
    }
}

void Preferences::CheckThread() const
{
    if (std::this_thread::get_id() != owner) {
        throw std::logic_error("preferences belong to the main thread");
    }
}

Preferences& PlayerPreferences()
{
    static std::filesystem::path file;
    static std::unique_ptr<Preferences> store;
    if (!store || file != DataFolder() / "preferences.json") {
        file = DataFolder() / "preferences.json";
        store = std::make_unique<Preferences>(file);
    }
    return *store;
}

} // namespace engine
