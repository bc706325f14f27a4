// Plays the production chain as a sensible player would and prints when he reaches each mission and hangar:
//
//     balance                 played straight through
//     balance --visits 12     three visits a day of so many minutes
//     balance --hours 5       stops after so many hours of play
//     balance --bonus 0.3     what leaders, research, boosts and gifts add to his income with each day
//
// Without a bonus the game is slower than what players see.

#include "core/game_info.h"
#include "core/save/hangar_models.h"
#include "economy/balance/balance_of.h"
#include "economy/currency/wallet.h"
#include "economy/remote_settings.h"
#include "engine/scene/world.h"
#include "foundation/random/random_provider.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"
#include "production/leaders/hangar_bonuses.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <optional>

using core::HangarId;
using economy::BalanceDatabase;
using foundation::Number;
using production::BaseWorkArea;

namespace {

constexpr double LaunchTime = 45;      // countdown, minigame and rewards
constexpr double StartMoney = 300;     // a new game begins so
constexpr double FirstAreaPrice = 100; // of each of the first three areas
constexpr double Step = 0.5;           // the chain works exactly at any frame rate

const BalanceDatabase& Balance()
{
    return economy::BalanceOf(HangarId::FirstHangar, economy::TutorialRockets);
}

// The hangar at work during one mission.
struct Stage {
    Stage(production::Hangar& info, economy::NumberWallet& wallet, const BalanceDatabase& balance)
    {
        production::ConnectBonuses(info);
        mission.info = &info;
        mission.globalModifiers = &globalModifiers;
        mission.wallet = &wallet;
        mission.balance = &balance;
        mission.events = &events;
        const int floors = std::min(info.RealLevel() + 1, core::GameInfoModel::MaximumFloors - 1);
        while (info.FloorCount() < floors) {
            info.AddFloor();
        }
        LayOutChain(mission, floors);
        SetUpChain(mission);
    }

    Number Income() const { return production::PredictIncome(*mission.info, *mission.balance, {}); }
    std::vector<BaseWorkArea*> OpenAreas() const
    {
        std::vector<BaseWorkArea*> areas{mission.deliverer.Get(), mission.elevator.Get()};
        for (const auto& engineers : mission.engineers) {
            if (!engineers->IsLocked()) {
                areas.push_back(engineers.Get());
            }
        }
        return areas;
    }

    engine::World world;
    production::HangarModifiersManager globalModifiers{{}};
    production::MissionEvents events;
    production::Mission& mission = engine::Object::Create("Hangar").Add<production::Mission>();
};

// Goods a second at that level.
Number Rate(const BaseWorkArea& area, int level)
{
    const economy::WorkAreaBalance& row = area.GetBalance(level);
    return row.GetTechPerSecond(row.workerCount);
}
Number Rate(const BaseWorkArea& area)
{
    return Rate(area, area.Level());
}

class Game {
public:
    struct Options {
        double visitSeconds = 0; // 0: he never leaves
        double hours = 100;
        double bonus = 0;
    };

    explicit Game(const Options& chosen) : options(chosen), visitLeft(chosen.visitSeconds)
    {
        foundation::RandomProvider::Instance().Seed(7);
        wallet.OnEarnSilent.Always([this](const Number& value, auto...) { progress += value; });
    }

    void Play()
    {
        wallet.EarnSilent(Number(StartMoney), economy::CurrencyEarnSource::Other);
        MoveTo(HangarId::FirstHangar);
        while (played < options.hours * 3600) {
            Act();
            Run(Step);
        }
        fmt::print("longest wait for anything to buy in the first half hour: {:.0f} s\n", longestWait);
    }

private:
    const economy::GameBalance& Mission() const
    {
        return stage->mission.balance->GetGameBalance(hangar->HangarId(), hangar->RealLevel());
    }
    Number Goal() const { return Mission().GetScienceGoal({}, {}); }
    Number PayloadPrice() const { return Mission().GetUnlockCost({}, {}); }

    void BeginMission()
    {
        stage.reset();
        progress = Number::Zero;
        hasPayload = false;
        stage.emplace(*hangar, wallet, economy::BalanceOf(HangarId::FirstHangar, rockets));
    }

    void MoveTo(HangarId id)
    {
        if (stage) {
            incomeElsewhere += stage->Income();
        }
        stage.reset();
        auto record = std::make_shared<core::GameInfoModel>();
        record->hangarId = id;
        hangar.emplace(record);
        BeginMission();
        for (BaseWorkArea* area : std::initializer_list<BaseWorkArea*>{stage->mission.deliverer.Get(),
                                                                       stage->mission.elevator.Get(),
                                                                       stage->mission.engineers[0].Get()}) {
            if (id == HangarId::FirstHangar) {
                area->OverrideUnlockCost(Number(FirstAreaPrice));
            }
            area->Unlock();
        }
    }

    void Act()
    {
        const economy::HangarBalance* next = Balance().GetNextHangar(hangar->HangarId());
        const bool mayMove = next && rockets >= next->rocketsToUnlock;
        // He keeps a little to hire his first crew there.
        if (mayMove && wallet.Current() >= next->unlockCost * 1.01) {
            wallet.SpendSilent(next->unlockCost);
            const auto levels = std::ranges::minmax(stage->OpenAreas(), {}, &BaseWorkArea::Level);
            const std::string reached = fmt::format("{} to {}", levels.min->Level(), levels.max->Level());
            MoveTo(next->hangarId);
            Print(fmt::format("opens {}, with crews at {}", next->hangarId.ToString(), reached));
            return;
        }
        const bool needsPayload = !hasPayload && progress * 2 >= Goal();
        if (needsPayload || (!hasPayload && wallet.Current() >= PayloadPrice() * 3)) {
            hasPayload = wallet.SpendSilent(PayloadPrice());
        }
        if (hasPayload && progress >= Goal()) {
            Launch();
            return;
        }
        bool bought = false;
        if (!needsPayload || hasPayload) {
            // A tap buys one level, or as many as cost next to nothing.
            const Number small = wallet.Current() * 0.02;
            do {
                bought = BuyBest(mayMove ? next : nullptr);
            } while (bought && lastPrice < small);
        }
        const bool canBuy = bought || std::ranges::any_of(stage->OpenAreas(), [this](BaseWorkArea* area) {
                                return wallet.CanSpend(area->GetUpgradeCost(1));
                            });
        waited = canBuy ? 0 : waited + Step;
        if (played < 1800) {
            longestWait = std::max(longestWait, waited);
        }
    }

    void Launch()
    {
        ++rockets;
        Print(fmt::format("launches {} from {}", hangar->RealLevel(), hangar->HangarId().ToString()));
        hangar->LevelUp();
        BeginMission();
        played += LaunchTime;
        clock += LaunchTime;
    }

    // Buys what serves the income best, if the player can pay it.
    bool BuyBest(const economy::HangarBalance* savingFor)
    {
        for (const auto& engineers : stage->mission.engineers) {
            if (engineers->IsLocked()) {
                lastPrice = engineers->UnlockCost();
                return engineers->Unlock();
            }
        }
        BaseWorkArea& best = FindBest();
        lastPrice = best.GetUpgradeCost(1);
        return !best.IsMaxLevel() &&
               (!savingFor || PaysOff(best, savingFor->unlockCost - wallet.Current())) &&
               wallet.CanSpend(lastPrice) && best.UpgradeFloor(1);
    }

    BaseWorkArea& FindBest()
    {
        BaseWorkArea& deliverer = *stage->mission.deliverer;
        BaseWorkArea& elevator = *stage->mission.elevator;
        const economy::WorkAreaBalance& lift = elevator.Balance();
        const double trip = lift.loadTime + lift.roundTripTime + lift.unloadTime;
        Number rest = std::min(Rate(deliverer), Rate(elevator));
        Number work;
        Number income;
        BaseWorkArea* best = &deliverer;
        double bestValue = 0;
        for (BaseWorkArea* area : stage->OpenAreas()) {
            if (area->Workstation() != core::Workstation::Platform) {
                continue;
            }
            // The elevator fills the lower floors first, with more than they can use.
            const Number share =
                std::min(rest, area->Balance().GetTotalCapacity(area->SlotsCount()) * (2.1 / trip));
            rest -= share;
            work += Rate(*area);
            income += std::min(share, Rate(*area));
            if (const double value = Value(*area); value > bestValue) {
                bestValue = value;
                best = area;
            }
        }
        if (income < work * 0.97) {
            return Rate(elevator) < Rate(deliverer) ? elevator : deliverer;
        }
        return *best;
    }

    // Income for money, of the next level or of the whole way to the next milestone.
    static double Value(BaseWorkArea& area)
    {
        if (area.IsMaxLevel()) {
            return 0;
        }
        const int level = area.Level();
        const int milestone = area.Balance().nextBoostLevel;
        const auto value = [&](int target) {
            return ((Rate(area, target) - Rate(area)) / area.GetUpgradeCost(target - level)).ToDouble();
        };
        return std::max(value(level + 1), value(milestone));
    }

    // Whether the upgrade brings its price back before the player has saved up for what he wants.
    bool PaysOff(const BaseWorkArea& area, const Number& missing) const
    {
        const double growth = (Rate(area, area.Level() + 1) / Rate(area)).ToDouble() - 1;
        return missing * growth > lastPrice * 2.6;
    }

    void Run(double seconds)
    {
        const Number before = progress;
        stage->world.BeginFrame(seconds);
        stage->world.Update();
        stage->world.EndFrame();
        const double bonus = Bonus();
        wallet.EarnSilent((progress - before) * (bonus - 1), economy::CurrencyEarnSource::Other);
        played += seconds;
        clock += seconds;
        visitLeft -= seconds;
        if (options.visitSeconds > 0 && visitLeft <= 0) {
            const double away = 86400.0 / 3 - options.visitSeconds;
            const double ratio = economy::RemoteSettings::IdleReward::IdleRewardRatio.Value();
            wallet.EarnSilent((incomeElsewhere + stage->Income()) * (away * ratio * bonus),
                              economy::CurrencyEarnSource::IdleReward);
            clock += away;
            visitLeft = options.visitSeconds;
        }
    }

    // The wheel's boosts and the first leaders are there at once.
    double Bonus() const { return options.bonus > 0 ? 2 + options.bonus * clock / 86400 : 1; }

    void Print(const std::string& what)
    {
        fmt::print("day {:5.2f}  played {:7.1f} min  (+{:5.1f})  {}\n", clock / 86400, played / 60,
                   (played - lastPrinted) / 60, what);
        std::fflush(stdout);
        lastPrinted = played;
    }

    const Options options;
    core::SoftCurrencyModel money;
    economy::NumberWallet wallet{core::CurrencyType::Soft, money};
    std::optional<production::Hangar> hangar;
    std::optional<Stage> stage;
    Number progress;
    bool hasPayload = false;
    Number incomeElsewhere; // the hangars that he has left go on earning for him
    int rockets = 0;
    double played = 0;
    double clock = 0;
    double visitLeft;
    double lastPrinted = 0;
    double waited = 0;
    double longestWait = 0;
    Number lastPrice;
};

} // namespace

int main(int count, char** arguments)
{
    Game::Options options;
    for (int i = 1; i + 1 < count; i += 2) {
        const double value = std::atof(arguments[i + 1]);
        if (std::strcmp(arguments[i], "--visits") == 0) {
            options.visitSeconds = value * 60;
        } else if (std::strcmp(arguments[i], "--bonus") == 0) {
            options.bonus = value;
        } else {
            options.hours = value;
        }
    }
    Game(options).Play();
}
