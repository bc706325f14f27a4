#include "services/cloud/deeds.h"

#include "core/save/game_save_model.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <cstdint>

namespace services {

std::string DeedsIn(const core::GameSaveModel& save)
{
    const core::PlayerModel& player = save.playerModel;
    const core::AnalyticsModel& counted = save.analyticsModel;
    std::int64_t built = 0; // what he has hired, upgraded and launched in all places
    const auto count = [&built](const std::shared_ptr<core::Floor>& floor) {
        built += floor && !floor->locked ? floor->level : 0;
    };
    for (const auto& hangar : save.GameInfoModels()) {
        built += hangar->level;
        count(hangar->elevator);
        count(hangar->deliver);
        std::ranges::for_each(hangar->floors, count);
    }
    const std::array<std::int64_t, 16> deeds{save.gameSessionModel.totalRocketsLaunched,
                                             built,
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

} // namespace services
