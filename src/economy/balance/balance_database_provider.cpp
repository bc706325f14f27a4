#include "economy/balance/balance_database_provider.h"

#include "economy/balance/balance_database_factory.h"
#include "economy/game_context.h"

namespace economy::BalanceDatabaseProvider {

namespace {

std::unique_ptr<SeasonBalanceDatabase> season;
const BalanceDatabase* current = nullptr;

} // namespace

const BalanceDatabase& DefaultInstance()
{
    static const auto database = BalanceDatabaseFactory::DefaultBalance();
    return *database;
}

const BalanceDatabase& TutorialInstance()
{
    static const auto database = BalanceDatabaseFactory::TutorialBalance();
    return *database;
}

const SeasonBalanceDatabase& SeasonInstance()
{
    if (!season) {
        const DatabaseAssetCollection* assets = Context().seasonAssets();
        if (!assets) {
            throw std::logic_error("there is no season, so it has no balance");
        }
        season = BalanceDatabaseFactory::SeasonBalance(*assets);
    }
    return *season;
}

void DropSeason()
{
    if (season && current == season.get()) {
        Initialize(MainInstance());
    }
    season.reset();
}

bool MainTutorialInProgress()
{
    return Context().totalRocketsLaunched() < 2;
}

const BalanceDatabase& MainInstance()
{
    return MainTutorialInProgress() ? TutorialInstance() : DefaultInstance();
}

const BalanceDatabase& GetBalanceInstance(core::HangarId hangar)
{
    return hangar.IsSeasonal() ? SeasonInstance() : MainInstance();
}

const BalanceDatabase* CurrentInstance()
{
    return current;
}

void Initialize()
{
    // A season's database may stay current: only the tutorial's has to come and go.
    if (current && (current == &TutorialInstance()) == MainTutorialInProgress()) {
        return;
    }
    Initialize(MainInstance());
}

void Initialize(const BalanceDatabase& database)
{
    if (current == &database) {
        return;
    }
    current = &database;
    OnInstanceChange().Raise();
}

engine::Event<>& OnInstanceChange()
{
    static engine::Event<> event;
    return event;
}

} // namespace economy::BalanceDatabaseProvider
