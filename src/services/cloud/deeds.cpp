#include "services/cloud/deeds.h"

#include "core/save/game_save_model.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>

namespace services {

std::string DeedsIn(const core::GameSaveModel& save)
{
    const core::PlayerModel& player = save.playerModel;
    const core::AnalyticsModel& counted = save.analyticsModel;
    int hired = 0; // without the season's crews, which leave by themselves
    const auto count = [&hired](const std::shared_ptr<core::Floor>& crew) { hired += crew && !crew->locked; };
    for (const auto& hangar : save.GameInfoModels()) {
        if (!hangar->hangarId.IsSeasonal()) {
            count(hangar->elevator);
            count(hangar->deliver);
            std::ranges::for_each(hangar->floors, count);
        }
    }
    const std::array<int, 17> deeds{save.gameSessionModel.totalRocketsLaunched,
                                    hired,
                                    counted.workstationLevelSum,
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
