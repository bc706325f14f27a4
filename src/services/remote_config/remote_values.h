#pragma once

#include "engine/data/json.h"

#include <map>
#include <string>

namespace services {

/// Remote values as they are kept and sent, {"key": value, …}: each becomes the text that the game reads.
using RemoteTexts = std::map<std::string, std::string, std::less<>>;

/// Throws when the value is no such list.
RemoteTexts ReadRemoteTexts(const engine::JsonValue& values);

/// Those that every player gets while nobody has set others: they ship with the game, in
/// databases/RemoteValues.json.
RemoteTexts ReadShippedValues();

} // namespace services
