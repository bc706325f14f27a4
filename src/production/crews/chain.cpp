#include "production/crews/chain.h"

#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "foundation/settings/tuning.h"
#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission.h"

#include <algorithm>
#include <array>

namespace production {

using engine::Object;
using foundation::Number;
namespace WorkerBoostSettings = foundation::Settings::WorkerBoostSettings;

namespace {

constexpr float LeftBenchX = -2.6f;
constexpr float RightBenchX = 1.5f;
constexpr std::array LaneDepths{-0.6f, 0.0f, 0.6f};
// Each lane lies a little further to the right: whoever walks in step with another is seen beside him.
constexpr std::array LeftEnds{0.0f, 1.4f, 0.7f};
constexpr std::array RightEnds{-1.2f, 0.2f, -0.5f};

WorkBench& AddBench(Object& area, const char* name, float x, WorkBench::BenchType type)
{
    Object& object = Object::Create(name, &area);
    object.SetPosition({x, 0, 0});
    auto& bench = object.Add<WorkBench>();
    bench.type = type;
    return bench;
}

void AddLanes(WorkBench& source, WorkBench& sink)
{
    for (std::size_t lane = 0; lane < LaneDepths.size(); ++lane) {
        std::array<WorkBenchPivot*, 2> ends{};
        for (int i = 0; i < 2; ++i) {
            Object& bench = (i == 0 ? source : sink).Owner();
            Object& spot = Object::Create("Pivot", &bench);
            const float aside = bench.Position().x < 0 ? LeftEnds[lane] : RightEnds[lane];
            spot.SetPosition({aside, 0, LaneDepths[lane]});
            ends[i] = &spot.Add<WorkBenchPivot>();
        }
        ends[0]->PairWith(*ends[1]);
    }
}

template <class Area>
Area& AddArea(Mission& mission, const std::string& name, float height)
{
    Object& object = Object::Create(name, &mission.Owner());
    object.SetPosition({0, height, 0});
    return object.Add<Area>();
}

// What comes past a link in the next minute, where so many goods have passed it already. Of a running link
// only a pile counts that outlasts a visit: smaller ones are soon used up after an upgrade further on, and
// the player would see his income fall.
Number WithGoods(const Number& rate, const Number& goods)
{
    constexpr double usual = 30; // minutes
    return foundation::Mathn::Max(rate, rate * (1 - usual) + goods * (1.0 / 60));
}

} // namespace

void LayOutChain(Mission& mission, int floorCount)
{
    using enum WorkBench::BenchType;

    auto& deliverer = AddArea<DelivererWorkArea>(mission, "Deliverer", -FloorHeight);
    WorkBench& store = AddBench(deliverer.Owner(), "Store", RightBenchX, Source);
    store.infiniteSource = true;
    WorkBench& foot = AddBench(deliverer.Owner(), "ElevatorFoot", LeftBenchX, Sink);
    AddLanes(store, foot);
    deliverer.SetBenches(&store, &foot);
    mission.deliverer = deliverer;

    auto& elevator = AddArea<ElevatorWorkArea>(mission, "Elevator", -FloorHeight);
    elevator.Owner().SetPosition({ShaftX, -FloorHeight, 0});
    elevator.SetBenches(&foot, nullptr);
    mission.elevator = elevator;

    for (int floor = 0; floor < floorCount; ++floor) {
        auto& engineers = AddArea<EngineerWorkArea>(mission, "Floor" + std::to_string(floor + 1),
                                                    FloorHeight * static_cast<float>(floor));
        WorkBench& goods = AddBench(engineers.Owner(), "Goods", LeftBenchX, Source);
        WorkBench& bench = AddBench(engineers.Owner(), "Bench", RightBenchX, Sink);
        bench.infiniteSink = true;
        AddLanes(goods, bench);
        engineers.SetBenches(&goods, &bench);
        mission.engineers.emplace_back(engineers);
    }
}

void SetUpChain(Mission& mission)
{
    core::GameInfo& info = *mission.info;
    mission.deliverer->Setup(mission, *info.Deliverer());
    for (std::size_t i = 0; i < mission.engineers.size(); ++i) {
        mission.engineers[i]->Setup(mission, *info.Floors()[i]);
    }
    mission.elevator->Setup(mission, *info.Elevator());
    for (const auto& engineers : mission.engineers) {
        mission.elevator->AddWorkbench(*engineers->WorkBenchSource());
    }
}

LinkRates RatesOfLinks(const Hangar& hangar, const economy::BalanceDatabase& balance,
                       const economy::HangarModifiers& global, const economy::WorkAreaBoostFactors& skills,
                       Outlook outlook)
{
    using enum core::Workstation;
    const bool isNow = outlook == Outlook::NextMinute;
    const auto factorsOf = [&](core::Workstation workstation) {
        return economy::FactorsOf(workstation, hangar.modifiersManager->Modifiers(), global, skills);
    };
    const auto rateOf = [&](core::Workstation workstation, const core::Floor& floor) {
        if (floor.locked || (isNow && floor.incidents > 0)) {
            return Number::Zero;
        }
        const economy::WorkAreaBalance& row =
            balance.GetWorkAreaBalance(hangar.HangarId(), workstation, floor.floorNumber, floor.level);
        return row.GetTechPerSecond(row.workerCount, factorsOf(workstation));
    };
    Number floors;
    Number goods; // that have come so far, by what they are worth at the rocket
    for (const auto& floor : hangar.Floors()) {
        const Number rate = rateOf(Platform, *floor);
        floors += rate;
        goods += rate > Number::Zero ? floor->sourceWorkBenchLoad : Number::Zero;
    }
    LinkRates rates{floors, rateOf(Elevator, *hangar.Elevator()), rateOf(Deliverer, *hangar.Deliverer())};
    if (isNow) {
        goods *= Number(factorsOf(Platform).income);
        rates[1] = WithGoods(rates[1], goods);
        goods += hangar.Elevator()->sourceWorkBenchLoad * Number(factorsOf(Elevator).income);
        rates[2] = WithGoods(rates[2], goods);
    }
    return rates;
}

Number PredictIncome(const Hangar& hangar, const economy::BalanceDatabase& balance,
                     const economy::HangarModifiers& global, const economy::WorkAreaBoostFactors& skills,
                     Outlook outlook)
{
    const Number work = std::ranges::min(RatesOfLinks(hangar, balance, global, skills, outlook));
    if (skills.coinShower == 0) {
        return work;
    }
    // It rains on every floor, whatever reaches it and whoever is held up there.
    const Number floors = RatesOfLinks(hangar, balance, global, skills).front();
    return work + floors * (skills.coinShower / WorkerBoostSettings::CoinGenerationInterval);
}

} // namespace production
