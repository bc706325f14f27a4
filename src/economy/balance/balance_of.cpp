#include "economy/balance/balance_of.h"

#include "economy/balance/balance_database_factory.h"
#include "economy/game_context.h"

namespace economy {

namespace {

// The running season's stand last. The others stay: a mission may still be built by them.
std::vector<std::unique_ptr<SeasonBalanceDatabase>> seasons;
bool isSeasonKnown = false;

const BalanceDatabase& Ordinary()
{
    static const auto database = BalanceDatabaseFactory::DefaultBalance();
    return *database;
}

const BalanceDatabase& Tutorial()
{
    static const auto database = BalanceDatabaseFactory::TutorialBalance();
    return *database;
}

} // namespace

bool MainTutorialInProgress()
{
    return Context().totalRocketsLaunched() < TutorialRockets;
}

const BalanceDatabase& BalanceOf(core::HangarId hangar)
{
    return BalanceOf(hangar, Context().totalRocketsLaunched());
}

const BalanceDatabase& BalanceOf(core::HangarId hangar, int rocketsLaunched)
{
    return hangar.IsSeasonal()                 ? SeasonBalance()
           : rocketsLaunched < TutorialRockets ? Tutorial()
                                               : Ordinary();
}

const SuperWorkerDatabase& Leaders()
{
    static const auto leaders = BalanceDatabaseFactory::LeaderBalance();
    return *leaders;
}

const SeasonBalanceDatabase& SeasonBalance()
{
    if (!isSeasonKnown) {
        const DatabaseAssetCollection* assets = Context().seasonAssets();
        if (!assets) {
            throw std::logic_error("there is no season, so it has no balance");
        }
        seasons.push_back(BalanceDatabaseFactory::SeasonBalance(*assets));
        isSeasonKnown = true;
    }
    return *seasons.back();
}

void DropSeason()
{
    isSeasonKnown = false;
}

} // namespace economy
