#include "engine/app/crash_watch.h"

#include "engine/app/crash_reporter.h"
#include "engine/base/guard.h"

#include <execinfo.h>
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <exception>

namespace engine {

namespace {

constexpr unsigned LongestFinish = 10; // seconds

struct Crash {
    int signal;
    std::array<char, 64> name;
    struct sigaction before;
};
std::array<Crash, 5> crashes = {
    Crash{SIGSEGV, {}, {}}, {SIGABRT, {}, {}}, {SIGBUS, {}, {}}, {SIGFPE, {}, {}}, {SIGILL, {}, {}}};

std::array<char, 1024> exception;     // that nobody has caught
std::array<char, 1 << 16> spareStack; // the ordinary one may be what has run out
std::atomic<bool> isReporting = false;

template <std::size_t Size>
void Set(std::array<char, Size>& text, const std::string& to)
{
    text[to.copy(text.data(), Size - 1)] = '\0';
}

// From here to HandleCrash everything does only what a signal's handler may.

void WriteStack(int file)
{
    std::array<void*, 64> callers;
    backtrace_symbols_fd(callers.data(), backtrace(callers.data(), callers.size()), file);
}

/// Names need memory, which may be what is broken here.
void FinishElsewhere()
{
    const pid_t other = _Fork();
    if (other == 0) {
        sigset_t none;
        sigemptyset(&none);
        sigprocmask(SIG_SETMASK, &none, nullptr);
        alarm(LongestFinish);
        execl("/proc/self/exe", "cobaltline", FinishReportOption, CrashReporter::File(), nullptr);
        _exit(1);
    }
    if (other > 0) {
        waitpid(other, nullptr, 0);
    }
}

void HandleCrash(int signal, siginfo_t* about, void*)
{
    while (isReporting.exchange(true)) {
        pause(); // another thread has crashed first, and ends the game when all is written
    }
    const Crash* crash = crashes.data();
    while (crash->signal != signal) {
        ++crash;
    }
    CrashReporter::Write(exception[0] ? exception.data() : crash->name.data(), WriteStack);
    FinishElsewhere();
    // All goes on as it would have without this: what has failed fails again.
    sigaction(signal, &crash->before, nullptr);
    if (about->si_code <= 0) { // somebody has sent it
        raise(signal);
    }
}

void HandleUncaught()
{
    try {
        if (std::current_exception()) {
            throw;
        }
    } catch (const std::exception& error) {
        Set(exception, fmt::format("Uncaught {}: {}", NameOf(typeid(error)), error.what()));
    } catch (...) {
        Set(exception, "Uncaught exception");
    }
    std::fprintf(stderr, "cobaltline: %s\n", exception.data());
    std::abort();
}

} // namespace

void WatchForCrashes()
{
#if __has_feature(address_sanitizer)
    return; // it tells more, and needs the signals for itself
#endif
    void* caller = nullptr;
    backtrace(&caller, 1); // the first call loads a library
    std::set_terminate(HandleUncaught);
    stack_t stack{};
    stack.ss_sp = spareStack.data();
    stack.ss_size = spareStack.size();
    sigaltstack(&stack, nullptr);
    for (Crash& crash : crashes) {
        Set(crash.name, fmt::format("SIG{}: {}", sigabbrev_np(crash.signal), sigdescr_np(crash.signal)));
        struct sigaction action {};
        action.sa_sigaction = HandleCrash;
        action.sa_flags = SA_SIGINFO | SA_ONSTACK;
        sigfillset(&action.sa_mask);
        sigaction(crash.signal, &action, &crash.before);
    }
}

} // namespace engine
