#include "engine/base/guard.h"

#include "engine/base/log.h"
#include "engine/base/ref.h"

#include <cxxabi.h>

#include <cstdlib>
#include <exception>
#include <memory>
#include <stdexcept>

namespace engine {

void LogFailure(std::string_view who)
{
    try {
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
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : type.name();
}

} // namespace engine
