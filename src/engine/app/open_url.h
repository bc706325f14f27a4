#pragma once

#include <string>

namespace engine {

/// Shows a web page or begins a mail, outside the game. False for any other address, and without a window.
bool OpenUrl(const std::string& url);

} // namespace engine
