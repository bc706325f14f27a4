/*
 * Sums a save up as one line of nineteen numbers, so that two saves can be compared as plain text,
 * and tells by two of the counters whether one save is ahead of another. DeedsIn gathers crews,
 * places, currencies and counted actions, with the seasons added up by SeasonLevels. Nothing here
 * changes the save.
 */
#include "services/cloud/deeds.h"

#include "core/save/game_save_model.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <cstdint>

namespace services {

namespace {

/// Levels of all seasons' crews, those of the past too, so that nothing changes when a season ends.
std::int64_t SeasonLevels(const core::SeasonEventModel& seasons)
{
    // The current season must exist even if the history is empty. With 12 levels now and 30 and 5
    // in the past the sum is 47, and it stays 47 when those 12 move into the history.
    std::int64_t levels = seasons.current->totalWorkAreaLevel;
    for (const core::HistorySeasonEventModel& past : seasons.history) {
        levels += past.totalWorkAreaLevel;
    }
    return levels;
}

} // namespace

std::string DeedsIn(const core::GameSaveModel& save)
{
    const core::PlayerModel& player = save.playerModel;
    const core::AnalyticsModel& counted = save.analyticsModel;
    int hired = 0; // without the season's crews, which leave by themselves
    // Adds 1 for a crew that exists and is unlocked; a null pointer or a locked crew adds 0.
    const auto count = [&hired](const std::shared_ptr<core::Floor>& crew) { hired += crew && !crew->locked; };
    for (const auto& hangar : save.GameInfoModels()) {
        if (!hangar->hangarId.IsSeasonal()) {
            count(hangar->elevator);
            count(hangar->deliver);
            std::ranges::for_each(hangar->floors, count);
        }
    }
    // Braces allow no narrowing from an unsigned size, hence the cast.
    const auto places = static_cast<std::int64_t>(save.gameSessionModel.availableHangars.size());
    // The order is part of the text: moving, adding or dropping a number makes texts noted earlier
    // differ from new ones of the same state. What is left of a currency stands beside its total,
    // as the total alone wouldn't show that some was spent.
    const std::array<std::int64_t, 19> deeds{save.gameSessionModel.totalRocketsLaunched,
                                             places,
                                             hired,
                                             counted.workstationLevelSum,
                                             SeasonLevels(save.seasonEventModel),
                                             player.hardCurrency.totalEarned,
                                             player.hardCurrency.current,
                                             player.adCurrency.totalEarned,
                                             player.adCurrency.current,
                                             player.skillCurrency.totalEarned,
                                             player.skillCurrency.current,
                                             counted.cratesEarned,
                                             counted.totalAdsWatched,
                                             counted.itemsBought,
                                             counted.iapBought,
                                             counted.superWorkerCardsObtained,
                                             counted.researchesBought,
                                             counted.minigameSuccessInteractions,
                                             counted.dropItemsCollected};
    return fmt::format("{}", fmt::join(deeds, " "));
}

bool IsAheadOf(const core::GameSaveModel& save, const core::GameSaveModel& other)
{
    // One greater counter is enough. A save with 5 rockets and 10 levels and one with 4 and 12 are
    // each ahead of the other, so neither goes on from the other.
    return save.id == other.id &&
           (save.gameSessionModel.totalRocketsLaunched > other.gameSessionModel.totalRocketsLaunched ||
            save.analyticsModel.workstationLevelSum > other.analyticsModel.workstationLevelSum);
}

} // namespace services
