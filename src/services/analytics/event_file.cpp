/*
 * Appends an event as one JSON object to a file that is opened anew for each, and first moves a
 * file that has grown too large aside, in place of the one moved before.
 */
#include "services/analytics/event_file.h"

#include "engine/data/file.h"
#include "engine/data/json.h"
#include "services/analytics/analytics_manager.h"

#include <filesystem>
#include <fstream>
#include <system_error>

namespace services {

namespace {
// 4194304 bytes, compared before the new line is added.
constexpr std::uintmax_t LargestFile = 4 << 20;
}

void WriteToEventFile(const AnalyticsEvent& event)
{
    const std::filesystem::path file = engine::DataFolder() / "events.jsonl";
    std::error_code none;
    // For a missing file the size comes back as the largest possible number, so without the check
    // of the error it would count as too large.
    if (std::filesystem::file_size(file, none) > LargestFile && !none) {
        std::filesystem::rename(file, engine::DataFolder() / "events.old.jsonl", none);
    }
    std::filesystem::create_directories(engine::DataFolder(), none);
    engine::JsonWriter line;
    line.BeginObject();
    line.Key("event");
    line.Text(event.name);
    line.Key("time");
    line.Int(event.time.Ticks());
    for (const EventParameter& parameter : event.parameters) {
        line.Key(parameter.name);
        line.Text(parameter.value);
    }
    line.EndObject();
    std::ofstream(file, std::ios::app) << line.Take() << '\n'; // a lost line does no harm
}

} // namespace services
