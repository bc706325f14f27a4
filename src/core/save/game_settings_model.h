#pragma once

#include "foundation/settings/game_settings_model.h"

namespace core {

using foundation::GameSettingsModel;

} // namespace core
