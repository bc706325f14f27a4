#pragma once

#include <functional>

/// Whatever opens by itself, without a tap that asked for it, waits here for its turn: one thing at a time,
/// and none over what the player is about to do or to see.
namespace ui::QuietMoments {

/// A launch, a film, an ad, a prize or a question has the player's attention, or somebody speaks.
bool IsTaken();
/// Nothing has it, and no finger is on the screen.
bool IsNow();
/// A popup lies over the game. A panel beside which the player watches his hangar doesn't ask him anything.
bool IsAsked();

/// Opens it in the next quiet moment, after all that asked before. That may be at once.
void Await(std::function<void()> open);

} // namespace ui::QuietMoments
