#pragma once

#include "core/save/hangar_models.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "engine/scene/world.h"
#include "foundation/random/random_provider.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"
#include "production/leaders/hangar_bonuses.h"
#include "production/leaders/leader.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"

#include <memory>

namespace production {

// A hangar at work, with nothing to look at. The records are there to be changed before `Begin`.
struct HangarStage {
    explicit HangarStage(int floorCount)
    {
        foundation::RandomProvider::Instance().Seed(7);
        ConnectBonuses(info);
        mission.info = &info;
        mission.globalModifiers = &globalModifiers;
        mission.wallet = &wallet;
        mission.balance = &economy::BalanceOf(info.HangarId(), economy::TutorialRockets);
        mission.events = &events;
        LayOutChain(mission, floorCount);
        for (const auto& engineers : mission.engineers) {
            info.AddFloor();
            engineers->WorkBenchSink()->OnChange.Always(
                [this](const foundation::Number& income) { earned += income; });
        }
    }

    // Opens the lowest floors at a level, with a deliverer and an elevator that bring so many times as much
    // as these work off.
    void Open(int floorCount, int level, double delivered = 2.5, double lifted = 2.5)
    {
        const economy::BalanceDatabase& balance = *mission.balance;
        const auto rate = [this](const economy::WorkAreaBalance& row) {
            return row.GetTechPerSecond(
                row.workerCount, economy::FactorsOf(row.kind->workstation, info.modifiersManager->Modifiers(),
                                                    globalModifiers.Modifiers()));
        };
        foundation::Number wanted;
        for (int i = 0; i < floorCount; ++i) {
            info.Floors()[i]->locked = false;
            info.Floors()[i]->level = level;
            wanted += rate(balance.GetEngineerBalance(info.HangarId(), i, level));
        }
        info.Deliverer()->locked = info.Elevator()->locked = false;
        while (rate(balance.GetDelivererBalance(info.HangarId(), info.Deliverer()->level)) <
               wanted * delivered) {
            ++info.Deliverer()->level;
        }
        while (rate(balance.GetElevatorBalance(info.HangarId(), info.Elevator()->level)) < wanted * lifted) {
            ++info.Elevator()->level;
        }
    }
    void Begin() { SetUpChain(mission); }
    // What it should bring in per second.
    double Income() const
    {
        return PredictIncome(info, *mission.balance, globalModifiers.Modifiers(),
                             info.SuperWorker().BoostFactors())
                   .ToDouble() *
               economy::Context().incomeMultiplier();
    }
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
    HangarModifiersManager globalModifiers{{}};
    MissionEvents events;
    Mission& mission = engine::Object::Create("Hangar").Add<Mission>();
    Hangar info{std::make_shared<core::GameInfoModel>()};
    core::SoftCurrencyModel money;
    economy::NumberWallet wallet{core::CurrencyType::Soft, money};
    foundation::Number earned;
};

} // namespace production
