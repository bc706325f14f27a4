#pragma once

#include "engine/data/preferences.h"
#include "foundation/thread/main_thread.h"

#include <cstdint>
#include <future>
#include <string>
#include <type_traits>
#include <utility>

namespace foundation {

/// Preferences for code that runs on other threads: each call becomes a task of the main thread, in the order
/// of the calls. Never wait there for a task of your own making.
class AsyncPlayerPrefs {
public:
    /// The store is only asked for on the main thread.
    constexpr explicit AsyncPlayerPrefs(engine::Preferences& (*itsStore)()) : store(itsStore) {}

    std::future<std::int32_t> GetInt(std::string key, std::int32_t absent = 0) const
    {
        return Schedule([key, absent](auto& prefs) { return prefs.GetInt(key, absent); });
    }
    std::future<float> GetFloat(std::string key, float absent = 0) const
    {
        return Schedule([key, absent](auto& prefs) { return prefs.GetFloat(key, absent); });
    }
    std::future<std::string> GetString(std::string key, std::string absent = {}) const
    {
        return Schedule([key, absent](auto& prefs) { return prefs.GetText(key, absent); });
    }
    std::future<bool> HasKey(std::string key) const
    {
        return Schedule([key](auto& prefs) { return prefs.Has(key); });
    }
    std::future<void> SetInt(std::string key, std::int32_t value) const
    {
        return Schedule([key, value](auto& prefs) { prefs.SetInt(key, value); });
    }
    std::future<void> SetFloat(std::string key, float value) const
    {
        return Schedule([key, value](auto& prefs) { prefs.SetFloat(key, value); });
    }
    std::future<void> SetString(std::string key, std::string value) const
    {
        return Schedule([key, value](auto& prefs) { prefs.SetText(key, value); });
    }
    std::future<void> DeleteKey(std::string key) const
    {
        return Schedule([key](auto& prefs) { prefs.Delete(key); });
    }
    std::future<void> DeleteAll() const
    {
        return Schedule([](auto& prefs) { prefs.DeleteAll(); });
    }
    std::future<void> Save() const
    {
        return Schedule([](auto& prefs) { prefs.Commit(); });
    }

private:
    template <class Use>
    std::future<std::invoke_result_t<Use, engine::Preferences&>> Schedule(Use use) const
    {
        return MainThread::ScheduleTask([open = store, use = std::move(use)] { return use(open()); });
    }

    engine::Preferences& (*store)();
};

/// Those of the running game.
inline constexpr AsyncPlayerPrefs SafePlayerPrefs(engine::PlayerPreferences);

} // namespace foundation
