#pragma once

#include "services/remote_config/remote_config_object.h"

#include <optional>
#include <string>
#include <string_view>

/// As if it had been fetched, and nothing else.
inline void SetRemotely(std::string_view name, const std::string& text)
{
    services::RemoteConfigObjectBase::RefreshAll(
        [&](std::string_view key) { return key == name ? std::optional(text) : std::nullopt; });
}
