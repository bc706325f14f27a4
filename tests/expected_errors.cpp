/*
 * Turns errors in the log into test failures unless a living expectation claims them. A
 * subscription made at program start hands each error line to one shared listener, which searches
 * it for the texts of the registered objects. An object joins that list in its constructor, leaves
 * it in its destructor and then reports the texts that never came. One mutex guards the list and
 * the marks, since lines can come from other threads.
 */
#include "expected_errors.h"

#include "engine/base/log.h"

#include <doctest/doctest.h>

#include <exception>
#include <mutex>

/// Hears the log from any thread.
struct ErrorListener {
    std::mutex mutex;
    std::vector<ExpectedErrors*> expected;

    static ErrorListener& Get()
    {
        static ErrorListener listener;
        return listener;
    }
    bool Take(const std::string& line)
    {
        const std::scoped_lock lock(mutex);
        // No early exit: a line marks each text it contains, so nested expectations are both met
        // by one error.
        bool taken = false;
        for (ExpectedErrors* each : expected) {
            for (ExpectedErrors::Text& text : each->texts) {
                if (line.find(text.part) != std::string::npos) {
                    taken = text.hasCome = true;
                }
            }
        }
        return taken;
    }
};

namespace {

const engine::Subscription Listening = engine::Log::OnLine().Subscribe([](engine::LogLevel level,
                                                                          const std::string& line) {
    if (level == engine::LogLevel::Error && doctest::is_running_in_test && !ErrorListener::Get().Take(line)) {
        FAIL_CHECK("an error in the game's log that this test doesn't expect: ", line);
    }
});

} // namespace

ExpectedErrors::ExpectedErrors(std::initializer_list<std::string> parts)
{
    for (const std::string& part : parts) {
        texts.push_back({part, false});
    }
    // Registered only once the texts are filled, as another thread may read them from here on.
    const std::scoped_lock lock(ErrorListener::Get().mutex);
    ErrorListener::Get().expected.push_back(this);
}

ExpectedErrors::~ExpectedErrors()
{
    {
        const std::scoped_lock lock(ErrorListener::Get().mutex);
        std::erase(ErrorListener::Get().expected, this);
    }
    for (const Text& text : texts) {
        // A test that is left by an exception never got to its later errors, so their absence
        // isn't reported on top.
        if (!text.hasCome && std::uncaught_exceptions() == 0) {
            FAIL_CHECK("the game's log lacks an error that this test expects: ", text.part);
        }
    }
}

ToleratedErrors::ToleratedErrors(std::initializer_list<std::string> parts) : ExpectedErrors(parts)
{
    for (Text& text : texts) {
        text.hasCome = true;
    }
}
