#pragma once

#include "core/types/workstation.h"

#include <array>
#include <string_view>

namespace ui {

/// The style of whatever belongs to a work area of that kind.
constexpr std::string_view WorkAreaStyle(core::Workstation station)
{
    constexpr std::array<std::string_view, 3> styles{"blue", "teal", "orange"}; // by Workstation
    return styles[static_cast<std::size_t>(station)];
}

} // namespace ui
