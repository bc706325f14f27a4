#include "economy/balance/balance_database_factory.h"

#include "economy/tables/table.h"

namespace economy::BalanceDatabaseFactory {

using core::HangarId;

namespace {

constexpr int MaxLevel = 1000;
constexpr int SeasonMaxLevel = 500;
const std::vector<int> EngineerBoosts{25, 50, 100, 200, 300, 400, 500, 600, 800, 1000};
const std::vector<int> GroundBoosts{25, 50, 100, 200, 300, 400, 600, 800, 1000};
const std::vector<int> SeasonBoosts{25, 50, 100, 200, 300, 400, 500};

template <class Band, class Base>
BalanceTables::WorkArea LoadWorkArea(const DatabaseAssetCollection& assets, const std::string& prefix,
                                     int maxLevel, const std::vector<int>& boosts)
{
    const auto bands = LoadTable<Band>(assets, prefix + "CommonBalance");
    const auto baseValues = LoadTable<Base>(assets, prefix + "BaseValues");
    return {maxLevel, boosts, {bands.begin(), bands.end()}, {baseValues.begin(), baseValues.end()}};
}

// `prefix` tells the sets apart: "", "Tutorial" or "Season".
BalanceTables LoadWorkAreas(const DatabaseAssetCollection& assets, const std::string& prefix, int maxLevel,
                            const std::vector<int>& engineerBoosts, const std::vector<int>& groundBoosts)
{
    BalanceTables tables;
    tables.engineers = LoadWorkArea<EngineerCommonCSV, EngineerBaseValuesCSV>(assets, prefix + "Engineer",
                                                                              maxLevel, engineerBoosts);
    tables.deliverers = LoadWorkArea<DelivererCommonCSV, GroundBaseValuesCSV>(assets, prefix + "Deliverer",
                                                                              maxLevel, groundBoosts);
    tables.elevators = LoadWorkArea<ElevatorCommonCSV, GroundBaseValuesCSV>(assets, prefix + "Elevator",
                                                                            maxLevel, groundBoosts);
    return tables;
}

template <class Base, class Mission>
void LoadHangars(BalanceTables& tables, const DatabaseAssetCollection& assets, const std::string& prefix)
{
    const auto hangars = LoadTable<Base>(assets, prefix + "GameBaseValues");
    tables.hangars.assign(hangars.begin(), hangars.end());
    for (const GameBaseValues& hangar : tables.hangars) {
        const auto missions = LoadTable<Mission>(assets, hangar.hangarId + prefix + "GameCommonBalance");
        tables.missions[HangarId(hangar.hangarId)].assign(missions.begin(), missions.end());
    }
}

} // namespace

std::unique_ptr<BalanceDatabase> DefaultBalance()
{
    const auto& assets = DatabaseAssetCollection::Instance();
    BalanceTables tables = LoadWorkAreas(assets, "", MaxLevel, EngineerBoosts, GroundBoosts);
    tables.name = "DefaultBalanceDatabase";
    LoadHangars<GameBaseValuesCSV, GameCommonCSV>(tables, assets, "");
    return std::make_unique<BalanceDatabase>(std::move(tables));
}

std::unique_ptr<BalanceDatabase> TutorialBalance()
{
    const auto& assets = DatabaseAssetCollection::Instance();
    BalanceTables tables = LoadWorkAreas(assets, "Tutorial", MaxLevel, EngineerBoosts, GroundBoosts);
    tables.name = "TutorialBalanceDatabase";
    const auto hangars = LoadTable<GameBaseValuesCSV>(assets, "TutorialGameBaseValues");
    const auto missions = LoadTable<GameCommonCSV>(assets, "TutorialGameCommonBalance");
    tables.hangars.assign(hangars.begin(), hangars.end());
    tables.missions[HangarId::FirstHangar].assign(missions.begin(), missions.end());
    tables.firstMissionsServeAll = true;
    return std::make_unique<BalanceDatabase>(std::move(tables));
}

std::unique_ptr<SeasonBalanceDatabase> SeasonBalance(const DatabaseAssetCollection& seasonAssets)
{
    BalanceTables tables = LoadWorkAreas(seasonAssets, "Season", SeasonMaxLevel, SeasonBoosts, SeasonBoosts);
    tables.name = "SeasonBalanceDatabase";
    LoadHangars<SeasonGameBaseValuesCSV, SeasonGameCommonCSV>(tables, seasonAssets, "Season");
    return std::make_unique<SeasonBalanceDatabase>(std::move(tables));
}

std::unique_ptr<SuperWorkerDatabase> LeaderBalance()
{
    const auto& assets = DatabaseAssetCollection::Instance();
    return std::make_unique<SuperWorkerDatabase>(
        assets.FromJson<SuperWorkerConfigWrapper>("SuperWorkerBalance").collection,
        LoadTable<WorkerInfo>(assets, "SuperWorkerTeams"));
}

} // namespace economy::BalanceDatabaseFactory
