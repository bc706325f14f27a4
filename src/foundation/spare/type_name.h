#pragma once

#include <string_view>

namespace foundation {

/// The short name of a class: "ObjectPoolManager".
template <class T>
constexpr std::string_view TypeName()
{
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(0, name.rfind(']'));
    name = name.substr(name.rfind(" = ") + 3);
    const auto scope = name.rfind("::");
    return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

} // namespace foundation
