#pragma once

#include "engine/data/preferences.h"
#include "foundation/thread/main_thread.h"

#include <cstdint>
#include <future>
#include <string>
#include <utility>

/// The device's preferences for code that runs on other threads: each call becomes a task of the main thread,
/// in the order of the calls. Never wait there for a task of your own making.
namespace foundation::SafePlayerPrefs {

namespace detail {
template <class Use>
auto Schedule(Use use)
{
    return MainThread::ScheduleTask([use = std::move(use)] { return use(engine::PlayerPreferences()); });
}
} // namespace detail

inline std::future<std::int32_t> GetInt(std::string key, std::int32_t absent = 0)
{
    return detail::Schedule([key, absent](auto& store) { return store.GetInt(key, absent); });
}
inline std::future<float> GetFloat(std::string key, float absent = 0)
{
    return detail::Schedule([key, absent](auto& store) { return store.GetFloat(key, absent); });
}
inline std::future<std::string> GetString(std::string key, std::string absent = {})
{
    return detail::Schedule([key, absent](auto& store) { return store.GetText(key, absent); });
}
inline std::future<bool> HasKey(std::string key)
{
    return detail::Schedule([key](auto& store) { return store.Has(key); });
}
inline std::future<void> SetInt(std::string key, std::int32_t value)
{
    return detail::Schedule([key, value](auto& store) { store.SetInt(key, value); });
}
inline std::future<void> SetFloat(std::string key, float value)
{
    return detail::Schedule([key, value](auto& store) { store.SetFloat(key, value); });
}
inline std::future<void> SetString(std::string key, std::string value)
{
    return detail::Schedule([key, value](auto& store) { store.SetText(key, value); });
}
inline std::future<void> DeleteKey(std::string key)
{
    return detail::Schedule([key](auto& store) { store.Delete(key); });
}
inline std::future<void> DeleteAll()
{
    return detail::Schedule([](auto& store) { store.DeleteAll(); });
}
inline std::future<void> Save()
{
    return detail::Schedule([](auto& store) { store.Commit(); });
}

} // namespace foundation::SafePlayerPrefs
