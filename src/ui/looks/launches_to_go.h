#pragma once

#include <string>

namespace ui {

/// What a locked place waits for: "3 launches to go".
std::string LaunchesToGo(int rockets);

} // namespace ui
