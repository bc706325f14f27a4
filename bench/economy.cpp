#include "economy/balance/balance_database_factory.h"
#include "economy/items/catalog.h"

#include <benchmark/benchmark.h>

using namespace economy;

// What the economy adds to the start of the game.
static void LoadEconomy(benchmark::State& state)
{
    for (auto _ : state) {
        const auto balance = BalanceDatabaseFactory::DefaultBalance();
        const auto tutorial = BalanceDatabaseFactory::TutorialBalance();
        const CatalogDatabase catalog(DatabaseAssetCollection::Instance().FromJson<CatalogModel>("Catalog"));
        benchmark::DoNotOptimize(balance->GetElevatorBalance(core::HangarId::FirstHangar, 100));
        benchmark::DoNotOptimize(catalog.Items().size());
    }
}
BENCHMARK(LoadEconomy)->Unit(benchmark::kMillisecond);
