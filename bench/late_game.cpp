#include "late_game.h"

#include "economy/balance/balance_of.h"
#include "economy/items/catalog.h"
#include "engine/scene/now.h"
#include "foundation/version/application_version.h"

using foundation::Number;

namespace {

void Open(core::Floor& floor, int level)
{
    floor.locked = false;
    floor.level = level;
    floor.sinkWorkBenchLoad = Number(1.2345678901234 + level, 20);
    floor.sourceWorkBenchLoad = Number(1.2345678901234, 40);
}

void Fill(core::GameInfoModel& hangar)
{
    hangar.level = core::GameInfoModel::MaximumFloors;
    hangar.lastGameTime = hangar.lastVisitedDateUtc = engine::UtcNow();
    Open(*hangar.deliver, 700);
    Open(*hangar.elevator, 700);
    for (int floor = 0; floor < core::GameInfoModel::MaximumFloors; ++floor) {
        Open(*hangar.floors.emplace_back(std::make_shared<core::Floor>(floor)), 500 + floor);
        hangar.rocketSave.rocketPartGroups.push_back({floor, floor % 4});
    }
    for (int research = 0; research < 12; ++research) {
        hangar.hangarResearches.researches.push_back(std::make_shared<core::ActiveResearchModel>());
    }
}

} // namespace

core::GameSaveFile LateGame()
{
    core::GameSaveFile save;
    save.model.SetVersion(foundation::ApplicationVersion());
    core::GameSessionModel& session = save.model.gameSessionModel;
    session.totalRocketsLaunched = 300;
    session.availableHangars.clear();
    for (const auto& row : economy::BalanceOf(core::HangarId::FirstHangar).GetAllHangarsBalance()) {
        session.availableHangars.push_back(row.hangarId);
        Fill(*save.model.GetGameInfo(row.hangarId));
    }
    for (const auto& sold : economy::CatalogDatabase::Instance().Items()) {
        auto item = std::make_shared<core::ItemInstance>();
        item->itemId = sold->ItemId();
        item->itemClass = economy::ToText(sold->Class());
        if (item->itemId != core::GameInfoModel::DefaultSuperWorkerId) {
            item->customProperties.Set("Level", 5);
        }
        item->customProperties.Set("IsNew", false);
        save.model.playerModel.inventory.inventory.push_back(std::move(item));
    }
    for (int i = 0; i < 400; ++i) {
        auto purchase = std::make_shared<core::IAPPurchaseHistory>();
        purchase->transactionId = engine::NewId();
        purchase->productId = "com.quorvane.cobaltline.bundle.pack1";
        save.model.playerModel.iapModel.purchaseHistory.push_back(std::move(purchase));
    }
    return save;
}
