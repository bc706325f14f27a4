/*
 * Turns a caught exception into a log line that names who failed, with types made readable by
 * Demangle.
 */
#include "engine/base/guard.h"

#include "engine/base/demangle.h"
#include "engine/base/log.h"
#include "engine/base/ref.h"

#include <exception>
#include <stdexcept>

namespace engine {

void LogFailure(std::string_view who)
{
    try {
        // Throws the current exception again to sort it by type; outside a catch clause this would
        // end the program.
        throw;
    } catch (const std::exception& error) {
        Log::Error("{} failed: {}", who, error.what());
    } catch (...) {
        Log::Error("{} failed", who);
    }
}

void LogFailure(const std::type_info& who)
{
    LogFailure(NameOf(who));
}

void FailOnGone()
{
    throw std::logic_error("it needs something that isn't there");
}

std::string NameOf(const std::type_info& type)
{
    return Demangle(type.name());
}

} // namespace engine
