#pragma once

namespace core {

enum class IncomeBoostType { Local, Regional, Global };

} // namespace core
