#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

/// Inside a catch clause: logs what was thrown and by whom, so that the caller can go on without him.
void LogFailure(std::string_view who);
void LogFailure(const std::type_info& who);
/// As the code writes it: "ui::CoinCounter".
std::string NameOf(const std::type_info& type);

} // namespace engine
