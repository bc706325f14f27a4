#include "engine/app/crash_watch.h"

#include "engine/app/crash_reporter.h"

#include <emscripten/emscripten.h>
#include <unistd.h>

#include <cstring>

namespace engine {

void WatchForCrashes() {} // the page does

} // namespace engine

/// For the page, when the program has failed. Returns the report's file.
extern "C" EMSCRIPTEN_KEEPALIVE const char* ReportCrash(const char* what, const char* itsStack)
{
    static const char* stack;
    stack = itsStack;
    engine::CrashReporter::Write(what, [](int file) { write(file, stack, std::strlen(stack)); });
    engine::CrashReporter::Finish(engine::CrashReporter::File());
    return engine::CrashReporter::File();
}
