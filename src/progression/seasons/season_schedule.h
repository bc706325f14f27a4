#pragma once

#include "core/save/season_models.h"
#include "engine/routine/routine.h"

#include <functional>
#include <optional>

namespace services {
class Backend;
}

namespace progression {

enum class WhichSeason {
    Now, ///< the running one, or the one that comes next
    Next ///< the one after that
};

/// Tells of a season, in the call or later, on the main thread; nothing when that can't be known now.
using SeasonAnswer = std::function<void(const std::optional<core::SeasonEventInfo>&)>;
/// Who knows when which season is.
using SeasonSource = std::function<void(WhichSeason, const SeasonAnswer&)>;

/// The schedule that ships with the game: its seasons in turn, for ever. Whoever is in a season stays there
/// to its end, also when the schedule has changed since.
SeasonSource ShippedSeasons();
/// The server's. While it doesn't answer, the season that the player knows goes on; from its end on the
/// shipped schedule stands in.
SeasonSource ServerSeasons(services::Backend& server);

/// Tells of the present season now and whenever another one is due, as far as the source knows.
engine::Routine FollowSeasons(SeasonSource source, std::function<void(const core::SeasonEventInfo&)> tell);

} // namespace progression
