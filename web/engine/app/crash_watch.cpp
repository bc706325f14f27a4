#include "engine/app/crash_watch.h"

#include "engine/app/crash_reporter.h"

#include <emscripten/emscripten.h>

#include <cstring>
#include <unistd.h>

namespace engine {

void WatchForCrashes() {} // the page does

} // namespace engine

/// What has failed may have been anything: the page is at its end, and this mustn't rely on much. Returns the
/// report's file.
extern "C" EMSCRIPTEN_KEEPALIVE const char* ReportCrash(const char* what, const char* itsStack)
{
    static const char* stack;
    stack = itsStack;
    engine::CrashReporter::Write(what, [](int file) { write(file, stack, std::strlen(stack)); });
    return engine::CrashReporter::File();
}
