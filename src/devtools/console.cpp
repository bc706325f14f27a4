/*
 * Keeps the newest 100 log lines in a queue that the log's subscriber fills and LastLines joins
 * into one text. One mutex guards both sides, since lines may be written and read on different
 * threads.
 */
#include "devtools/console.h"

#include "engine/base/log.h"

#include <deque>
#include <mutex>

namespace devtools {

namespace {

constexpr std::size_t MostLines = 100;

std::mutex lock;
std::deque<std::string> lines;

} // namespace

engine::Subscription KeepLog()
{
    return engine::Log::OnLine().Subscribe([](engine::LogLevel, const std::string& line) {
        const std::scoped_lock locked(lock);
        lines.push_back(line);
        // Lines come in singly, so dropping one is enough to return to the limit.
        if (lines.size() > MostLines) {
            lines.pop_front();
        }
    });
}

std::string LastLines()
{
    const std::scoped_lock locked(lock);
    std::string text;
    for (const std::string& line : lines) {
        text += line + '\n';
    }
    return text;
}

} // namespace devtools
