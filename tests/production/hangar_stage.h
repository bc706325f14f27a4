#pragma once

#include "economy/balance/balance_database_provider.h"
#include "engine/scene/world.h"
#include "foundation/random/random_provider.h"
#include "production/areas/work_areas.h"
#include "production/benches/work_bench.h"
#include "production/chain.h"
#include "production/hangar_context.h"
#include "production/leaders/super_worker.h"
#include "production/modifiers/hangar_modifiers_manager.h"

#include <memory>
#include <vector>

namespace production {

// A hangar at work, with nothing to look at. The records are there to be changed before `Begin`.
struct HangarStage {
    explicit HangarStage(int floorCount)
    {
        foundation::RandomProvider::Instance().Seed(7);
        economy::BalanceDatabaseProvider::Initialize(economy::BalanceDatabaseProvider::DefaultInstance());
        context.hangarModifiers = &hangarModifiers;
        context.globalModifiers = &globalModifiers;
        context.superWorker = &SuperWorker::DefaultWorker();
        context.spend = [this](const foundation::Number& price, const glm::vec3&) {
            const bool pays = money >= price;
            money -= pays ? price : foundation::Number::Zero;
            return pays;
        };
        LayOutChain(context, floorCount);
        for (int i = 0; i < floorCount; ++i) {
            floors.push_back(std::make_shared<core::Floor>(i));
            context.engineers[i]->WorkBenchSink()->OnChange.Always(
                [this](const foundation::Number& income) { earned += income; });
        }
    }

    // Opens the lowest floors at a level, with a deliverer and an elevator that carry two and a half times as
    // much as these work off.
    void Open(int floorCount, int level)
    {
        const economy::BalanceDatabase& balance = *economy::BalanceDatabaseProvider::CurrentInstance();
        const auto rate = [](const economy::WorkAreaBalance& row) {
            return row.GetTechPerSecond(row.workerCount, {}, {});
        };
        foundation::Number wanted;
        for (int i = 0; i < floorCount; ++i) {
            floors[i]->locked = false;
            floors[i]->level = level;
            wanted += rate(balance.GetEngineerBalance(context.id, i, level)) * 2.5;
        }
        deliverer.locked = elevator.locked = false;
        while (rate(balance.GetDelivererBalance(context.id, deliverer.level)) < wanted) {
            ++deliverer.level;
        }
        while (rate(balance.GetElevatorBalance(context.id, elevator.level)) < wanted) {
            ++elevator.level;
        }
    }
    void Begin() { SetUpChain(context, deliverer, elevator, floors); }
    void Run(double seconds, double framesPerSecond = 60, bool seen = false)
    {
        for (double frame = 0; frame < seconds * framesPerSecond; ++frame) {
            world.BeginFrame(1 / framesPerSecond);
            world.Update();
            if (seen) {
                world.Present();
            }
            world.EndFrame();
        }
    }

    engine::World world;
    HangarModifiersManager hangarModifiers{{}};
    HangarModifiersManager globalModifiers{{}};
    HangarContext& context = engine::Object::Create("Hangar").Add<HangarContext>();
    core::Floor deliverer;
    core::Floor elevator;
    std::vector<std::shared_ptr<core::Floor>> floors;
    foundation::Number money;
    foundation::Number earned;
};

} // namespace production
