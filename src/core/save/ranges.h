#pragma once

namespace core {

class GameSaveModel;

/// Brings every value of a save into its range, with a line in the log for each that wasn't. Saves get
/// damaged, edited and written by other versions; the rest of the game relies on what passes here, once it
/// has come in and been migrated.
///
/// A field gets its range where its record lists it:
///
///     fields("Level", self.level, engine::Within{MinimumLevel, MaximumLevel});
///     fields("planet", self.planet, engine::AnyValue{});
///
/// Without one it holds a count or an amount: from 0 to a billion for whole numbers, which leaves room to
/// count on, and what is finite for all others. An enumeration may hold any number unless it has a range:
/// later versions know more of them. What takes more than one field to say is the record's `void Mend()`,
/// called after its fields. Lists of what this version may not know are a KnownList.
void CheckRanges(GameSaveModel& save);

} // namespace core
