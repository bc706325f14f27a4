#include "core/save/game_save_file.h"
#include "engine/data/json.h"
#include "foundation/version/application_version.h"

#include <benchmark/benchmark.h>

namespace {

using foundation::Number;

/// What a player has after some months: 15 hangars with 14 platforms each, full crews, a rich inventory.
core::GameSaveFile LateGame()
{
    core::GameSaveFile save;
    save.model.SetVersion(foundation::ApplicationVersion());
    for (int i = 0; i < 15; ++i) {
        const auto hangar = save.model.GetGameInfo(core::HangarId(i / 3, i % 3));
        save.model.gameSessionModel.availableHangars.push_back(hangar->hangarId);
        for (int floor = 0; floor < 14; ++floor) {
            auto& saved = *hangar->floors.emplace_back(std::make_shared<core::Floor>(floor));
            saved.level = 800 + floor;
            saved.activeWorkers = {"worker_rare_07", "worker_common_12", "worker_epic_03", "worker_rare_01"};
            saved.sinkWorkBenchLoad = Number(123.45678901234 + floor, 41);
            saved.sourceWorkBenchLoad = Number(1.2345678901234 + floor, 40);
            hangar->rocketSave.rocketPartGroups.push_back({floor, floor % 4});
        }
        for (int research = 0; research < 12; ++research) {
            hangar->hangarResearches.researches.push_back(std::make_shared<core::ActiveResearchModel>());
        }
    }
    for (int i = 0; i < 120; ++i) {
        auto item = std::make_shared<core::ItemInstance>();
        item->itemId = "super_worker_" + std::to_string(i);
        item->itemClass = "SuperWorkerCatalogItem";
        item->customProperties.Set("Level", i);
        item->customProperties.Set("CurrentHangar", core::HangarId(1, 2));
        item->customProperties.Set("BoostEndTime", std::int64_t{5250134498427387904});
        item->customProperties.Set("IsNew", false);
        save.model.playerModel.inventory.inventory.push_back(std::move(item));
    }
    for (int i = 0; i < 60; ++i) {
        auto purchase = std::make_shared<core::IAPPurchaseHistory>();
        purchase->transactionId = engine::NewId();
        purchase->productId = "com.quorvane.cobaltline.bundle.pack1";
        save.model.playerModel.iapModel.purchaseHistory.push_back(std::move(purchase));
    }
    return save;
}

void WriteLateGameSave(benchmark::State& state)
{
    const core::GameSaveFile save = LateGame();
    size_t bytes = 0;
    for (auto _ : state) {
        bytes = engine::ToJson(save).size();
    }
    state.counters["KB"] = static_cast<double>(bytes) / 1000;
}
BENCHMARK(WriteLateGameSave)->Unit(benchmark::kMillisecond);

void ReadLateGameSave(benchmark::State& state)
{
    const std::string text = engine::ToJson(LateGame());
    for (auto _ : state) {
        core::GameSaveFile save;
        if (!engine::FromJson(text, save)) {
            state.SkipWithError("unreadable");
        }
    }
}
BENCHMARK(ReadLateGameSave)->Unit(benchmark::kMillisecond);

} // namespace
