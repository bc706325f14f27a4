#include "services/analytics/analytics_manager.h"

#include "core/save/migration.h"
#include "core/save/persistence.h"
#include "engine/base/log.h"
#include "engine/base/now.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"

#include <exception>
#include <filesystem>
#include <fstream>
#include <system_error>

namespace services {

namespace {
constexpr std::uintmax_t largestFile = 4 << 20;
constexpr std::size_t longestPlace = 500;
} // namespace

AnalyticsManager& AnalyticsManager::Instance()
{
    static AnalyticsManager manager;
    return manager;
}

bool AnalyticsManager::CanSendEvents() const
{
    return !core::GameSaveMigration::IsMigrationInProgress();
}

void AnalyticsManager::SendSafeEvent(const std::function<void()>& build)
{
    if (!CanSendEvents()) {
        return;
    }
    try {
        build();
    } catch (const std::exception& error) {
        engine::Log::Error("[Analytics] An event was lost: {}", error.what());
    }
}

void AnalyticsManager::SendEvent(std::string_view name, Parameters parameters)
{
    // Parameters' names are literals, but an event's may have been put together for this call.
    foundation::MainThread::Schedule(
        [this, name = std::string(name), parameters = std::move(parameters)]() mutable {
            parameters.emplace_back("user_id", core::Persistence::GetLastKnownUserId());
            parameters.emplace_back("version_number", foundation::ApplicationVersion().ToString());
            Write(name, parameters);
        });
}

void AnalyticsManager::LogException(const std::string& message, std::string_view place,
                                    std::string_view comment)
{
    SendSafeEvent([&] {
        Parameters parameters{{"message", message}, {"stack_trace", place.substr(0, longestPlace)}};
        if (!comment.empty()) {
            parameters.emplace_back("comment", comment);
        }
        SendEvent("LogException", std::move(parameters));
    });
}

void AnalyticsManager::Write(std::string_view name, const Parameters& parameters)
{
    const std::filesystem::path file = engine::DataFolder() / "events.jsonl";
    std::error_code none;
    if (std::filesystem::file_size(file, none) > largestFile && !none) {
        std::filesystem::rename(file, engine::DataFolder() / "events.old.jsonl", none);
    }
    std::filesystem::create_directories(engine::DataFolder(), none);
    engine::JsonWriter line;
    line.BeginObject();
    line.Key("event");
    line.Text(name);
    line.Key("time");
    line.Int(engine::UtcNow().Ticks());
    for (const EventParameter& parameter : parameters) {
        line.Key(parameter.name);
        line.Text(parameter.value);
    }
    line.EndObject();
    std::ofstream(file, std::ios::app) << line.Take() << '\n'; // a lost line does no harm
}

} // namespace services
