/*
 * Turns what the game reports into events and hands them to the subscribers of OnSend. Send goes
 * through SendSafeEvent, which drops the event during a save migration and otherwise runs the
 * builder inside a try block. SendEvent then gives the rest to the main thread as a task, which
 * adds the user and version, stamps the time and raises OnSend.
 */
#include "services/analytics/analytics_manager.h"

#include "core/save/migration.h"
#include "core/save/persistence.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"
#include "services/analytics/event_file.h"

#include <exception>

namespace services {

namespace {
constexpr std::size_t LongestPlace = 500;
} // namespace

AnalyticsManager::AnalyticsManager()
{
    OnSend.Always(WriteToEventFile);
}

AnalyticsManager& AnalyticsManager::Instance()
{
    // Made at the first call, which also connects the event file; the language lets only one
    // thread do it.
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
            // The time is read when the task runs, not when SendEvent was called.
            const AnalyticsEvent event{std::move(name), engine::UtcNow(), std::move(parameters)};
            OnSend(event);
            if (event.name != "LogException") {
                engine::Log::Info("Sending event {}", event.name);
            }
        });
}

void AnalyticsManager::LogException(const std::string& message, std::string_view place,
                                    std::string_view comment)
{
    // References suffice here, since the builder runs before SendSafeEvent returns and each
    // parameter keeps its value as a string of its own.
    SendSafeEvent([&] {
        Parameters parameters{{"message", message}, {"stack_trace", place.substr(0, LongestPlace)}};
        if (!comment.empty()) {
            parameters.emplace_back("comment", comment);
        }
        SendEvent("LogException", std::move(parameters));
    });
}

void Send(std::string_view name, const std::function<Parameters()>& build)
{
    // build() is called within the guarded lambda, so what it throws costs just this event.
    AnalyticsManager::Instance().SendSafeEvent(
        [&] { AnalyticsManager::Instance().SendEvent(name, build()); });
}

} // namespace services
