#pragma once

namespace game {

/// From now on the player hears, once, when his save can't be written.
void WarnOfFailedSaves();
/// Tells him where his old save lies, where this start couldn't go on from it.
void TellOfKeptSave();

} // namespace game
