#pragma once

#include "core/types/currency_type.h"

#include <string>
#include <vector>

namespace game {

/// Tells the player about currency that a migration has already put into the wallet. Not saved: it is shown
/// once the game has started from that save.
struct CompensationLetter {
    std::string saveId;
    int amount = 0;
    core::CurrencyType currency = core::CurrencyType::Hard;
    std::string body;
};

/// A letter for nothing isn't sent, and none is sent twice: a save and its copy in the cloud may both be
/// migrated.
void Send(CompensationLetter letter);
/// Those that came with the save, in the order in which they were sent. All others go on waiting.
std::vector<CompensationLetter> TakeLetters(const std::string& saveId);

/// One after the other.
void ShowLetters(const std::vector<CompensationLetter>& letters);

} // namespace game
