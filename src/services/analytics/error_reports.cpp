#include "services/analytics/error_reports.h"

#include "engine/base/log.h"
#include "engine/base/stack_trace.h"
#include "services/analytics/analytics_manager.h"

#include <memory>
#include <set>
#include <string>

namespace services {

namespace {
constexpr std::size_t MostReports = 50; // a line with a counter in it is new each time

/// Who has written the line: the functions below the log's own.
std::string Writer()
{
    const std::string stack = engine::StackTrace();
    const std::size_t log = stack.rfind("engine::Log::");
    return log == stack.npos ? stack : stack.substr(stack.find('\n', log) + 1);
}

} // namespace

engine::Subscription ReportErrors()
{
    // Lines come one at a time, whichever thread writes them.
    const auto reported = std::make_shared<std::set<std::string>>();
    return engine::Log::OnLine().Subscribe([reported](engine::LogLevel level, const std::string& line) {
        if (level == engine::LogLevel::Error && reported->size() < MostReports &&
            reported->insert(line).second) {
            AnalyticsManager::Instance().LogException(line, Writer());
        }
    });
}

} // namespace services
