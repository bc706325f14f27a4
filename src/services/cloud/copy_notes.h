#pragma once

#include "core/save/game_save_file.h"
#include "services/cloud/backend.h"
#include "services/cloud/journey.h"

#include <string>
#include <vector>

/// What is noted beside the copy on the server, and so in every save that has been there: it shows later
/// which of two saves goes on from the other.
namespace services::CopyNotes {

/// Each upload bears a name of its own.
inline constexpr const char* UploadKey = "Upload";
/// How far the player was.
inline constexpr const char* JourneyKey = "Deeds";
/// The same of each save that another device has left and this one goes on from, the latest first. Whoever
/// still has one of them is only behind.
inline constexpr const char* LeftKey = "Left";

Journey JourneyOf(const core::GameSaveMetadata& copy);
std::vector<std::string> LeftBefore(const core::GameSaveMetadata& copy);
/// The server had lost this state and has it from an old device again, which `known` has gone on from.
bool IsBroughtBack(const core::GameSaveMetadata& copy, const core::GameSaveMetadata& known);

/// For a save that was last known as that copy, in the place of one that was written then.
Backend::Keys For(const Journey& journey, const std::string& upload, const core::GameSaveMetadata& known,
                  engine::DateTime replaced);

} // namespace services::CopyNotes
