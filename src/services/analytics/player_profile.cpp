/*
 * Sorts a player into groups by what he has done so far. ProfileOf compares the counts with tables
 * of thresholds through Highest and returns pairs of property and label, which the event sender
 * puts into each batch. Nothing is stored, so the groups follow the counts at the time of the
 * call.
 */
#include "services/analytics/player_profile.h"

#include "core/save/analytics_model.h"
#include "services/play_statistics.h"

#include <initializer_list>

namespace services {

namespace {

// The label holds from this count on, the lowest itself included.
struct Step {
    std::string_view label;
    int lowest;
};

// The last step reached wins, so the steps must be listed from low to high. A count below the
// first gives an empty label, which is why each table begins at 0. The result is a view of the
// label's own text, so labels must outlive the call, as literals do.
std::string_view Highest(int count, std::initializer_list<Step> steps)
{
    std::string_view reached;
    for (const Step& step : steps) {
        if (count >= step.lowest) {
            reached = step.label;
        }
    }
    return reached;
}

} // namespace

PlayerProfile ProfileOf(const core::AnalyticsModel& statistics, int rocketsLaunched)
{
    // With 60 rockets the steps 0, 5, 20 and 50 are reached but not 100, which makes a
    // "core_player". Likewise 19 ads are still "ad_minnow" and 20 are "ad_dolphin".
    return {{"user_player_profile", Highest(rocketsLaunched, {{"newbie_player", 0},
                                                              {"casual_player", 5},
                                                              {"midcore_player", 20},
                                                              {"core_player", 50},
                                                              {"hardcore_player", 100}})},
            {"user_ad_profile", Highest(statistics.totalAdsWatched, {{"ad_none", 0},
                                                                     {"ad_minnow", 1},
                                                                     {"ad_dolphin", 20},
                                                                     {"ad_whale", 100},
                                                                     {"ad_kraken", 500},
                                                                     {"ad_cthulhu", 1000}})},
            {"user_shop_profile", Highest(statistics.itemsBought, {{"shop_none", 0},
                                                                   {"shop_minnow", 1},
                                                                   {"shop_dolphin", 5},
                                                                   {"shop_whale", 20},
                                                                   {"shop_kraken", 50}})},
            {"user_buyer", statistics.iapBought > 0 ? "True" : "False"}};
}

} // namespace services
