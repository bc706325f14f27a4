/*
 * Reduces a save to a Journey, compares journeys, and turns them into a short text and back.
 * JourneyIn fills all fields from a save, while FromText restores only deeds and seconds, the two
 * that ToText writes. HasGoneOnFrom therefore works with either kind, but IsAheadOf and
 * HasEarnedMoreThan need journeys that come from saves.
 */
#include "services/cloud/journey.h"

#include "core/save/game_save_model.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <limits>

namespace services {

namespace {

/// Levels of all seasons' crews, those of the past too, so that nothing changes when a season ends.
std::int64_t SeasonLevels(const core::SeasonEventModel& seasons)
{
    // Current and past levels go into one sum, so moving a season's levels into the history leaves
    // it unchanged.
    std::int64_t levels = seasons.current->totalWorkAreaLevel;
    for (const core::HistorySeasonEventModel& past : seasons.history) {
        levels += past.totalWorkAreaLevel;
    }
    return levels;
}

std::string DeedsIn(const core::GameSaveModel& save)
{
    const core::PlayerModel& player = save.playerModel;
    const core::AnalyticsModel& counted = save.analyticsModel;
    int hired = 0; // without the season's crews, which leave by themselves
    // The comparison with a null pointer comes first, so a crew that isn't there is never
    // dereferenced.
    const auto count = [&hired](const std::shared_ptr<core::Floor>& crew) { hired += crew && !crew->locked; };
    for (const auto& hangar : save.GameInfoModels()) {
        if (!hangar->hangarId.IsSeasonal()) {
            count(hangar->elevator);
            count(hangar->deliver);
            std::ranges::for_each(hangar->floors, count);
        }
    }
    const auto places = static_cast<std::int64_t>(save.gameSessionModel.availableHangars.size());
    // These are the numbers of DeedsIn in deeds.cpp in the same order. Texts are compared as a
    // whole, so a change here makes those already noted look like other deeds.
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

// Deeds consist of numbers and spaces, so this sign can't occur in them and the first one found
// ends them.
constexpr char SecondsSign = ';';

} // namespace

Journey JourneyIn(const core::GameSaveModel& save)
{
    // A negative playing time becomes 0, which keeps the subtraction in HasGoneOnFrom in range
    // even when the other journey has the greatest possible seconds.
    return {.deeds = DeedsIn(save),
            .seconds = std::max<std::int64_t>(save.analyticsModel.totalTimePlayed, 0),
            .game = save.id,
            .rockets = save.gameSessionModel.totalRocketsLaunched,
            .levels = save.analyticsModel.workstationLevelSum,
            .purchases = save.analyticsModel.iapBought,
            .coins = save.playerModel.softCurrency.totalEarned,
            .seasonCoins = save.playerModel.seasonSoftCurrency.totalEarned};
}

bool Journey::HasGoneOnFrom(const Journey& earlier) const
{
    // Longer than it takes a device that is left running to hear of another one.
    constexpr std::int64_t worthAQuestion = 10 * 60;
    // Different deeds count in either direction, without asking which are greater. With equal
    // deeds, 4200 seconds against 3600 are exactly 600 and not enough; 4201 are. An earlier
    // journey without noted seconds has the greatest value, so there only the deeds decide.
    return deeds != earlier.deeds || seconds - earlier.seconds > worthAQuestion;
}

bool Journey::HasEarnedMoreThan(const Journey& other) const
{
    // The season's coins decide only when the others are equal; with both equal the answer is
    // false.
    return coins != other.coins ? coins > other.coins : seasonCoins > other.seasonCoins;
}

bool Journey::IsAheadOf(const Journey& other) const
{
    // Two journeys read from text have no game and no counters, so neither is ahead of the other.
    return game == other.game && (rockets > other.rockets || levels > other.levels);
}

std::string Journey::ToText() const
{
    return fmt::format("{}{}{}", deeds, SecondsSign, seconds);
}

Journey Journey::FromText(std::string_view text)
{
    // Without the sign, find gives npos and the minimum makes it the text's length, so the whole
    // text becomes the deeds. "5 7 3;4200" gives "5 7 3" and 4200.
    const std::size_t end = std::min(text.find(SecondsSign), text.size());
    Journey journey{.deeds = std::string(text.substr(0, end)),
                    .seconds = std::numeric_limits<std::int64_t>::max()}; // earlier versions didn't note them
    if (end < text.size()) {
        // from_chars leaves the value alone when it finds no number or one too large, so the
        // greatest value then stays.
        std::from_chars(text.data() + end + 1, text.data() + text.size(), journey.seconds);
    }
    return journey;
}

} // namespace services
