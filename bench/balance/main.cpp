// Plays the production chain as a sensible player would and prints when he reaches each mission and hangar:
//
//     balance                 played straight through
//     balance --visits 12     three visits a day of so many minutes
//     balance --hours 5       stops after so many hours of play
//
// Without boosts, research and leaders: with them the game is faster.

#include "economy/remote_settings.h"
#include "production/hangar_stage.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <optional>

using core::Floor;
using core::HangarId;
using economy::BalanceDatabase;
using economy::WorkAreaBalance;
using foundation::Number;

namespace {

constexpr double LaunchTime = 45;      // countdown, minigame and rewards
constexpr double StartMoney = 300;     // until the guided start exists, a new game begins so
constexpr double FirstAreaPrice = 100; // of each of the first three areas
constexpr double Step = 0.5;           // the chain works exactly at any frame rate

const BalanceDatabase& Balance()
{
    return economy::BalanceDatabaseProvider::DefaultInstance();
}

double Seconds(const Number& amount, const Number& perSecond)
{
    return perSecond > Number::Zero ? (amount / perSecond).ToDouble() : 1e9;
}

class Game {
public:
    struct Options {
        double visitSeconds = 0; // 0: he never leaves
        double hours = 100;
    };

    explicit Game(const Options& chosen) : options(chosen), visitLeft(chosen.visitSeconds) {}

    void Play()
    {
        MoveTo(HangarId::FirstHangar);
        while (played < options.hours * 3600) {
            Act();
            Run(Step);
        }
        fmt::print("longest wait for anything to buy in the first half hour: {:.0f} s\n", longestWait);
    }

private:
    struct Area {
        Floor* record;
        economy::Workstation station;
    };

    // A hangar that the player has left goes on earning for him.
    struct Hangar {
        HangarId id;
        int mission = 0;
        Number progress;
        bool hasPayload = false;
        Number income;
    };

    const WorkAreaBalance& Row(const Area& area, int level) const
    {
        return Balance().GetWorkAreaBalance(hangar.id, area.station, area.record->floorNumber, level);
    }
    Number Rate(const Area& area, int level) const
    {
        const WorkAreaBalance& row = Row(area, level);
        return row.GetTechPerSecond(row.workerCount, {}, {});
    }
    Number Goal() const { return Balance().GetGameBalance(hangar.id, hangar.mission).GetScienceGoal({}, {}); }
    Number PayloadPrice() const
    {
        return Balance().GetGameBalance(hangar.id, hangar.mission).GetUnlockCost({}, {});
    }

    void Build()
    {
        std::vector<std::shared_ptr<Floor>> floors;
        Floor deliverer;
        Floor elevator;
        Number money(StartMoney);
        if (stage) {
            money = stage->money;
            deliverer = stage->deliverer;
            elevator = stage->elevator;
            floors = stage->floors;
            stage.reset();
        }
        const int count = std::min(hangar.mission + 1, economy::MaximumFloors - 1);
        stage.emplace(count);
        stage->context.id = hangar.id;
        stage->money = money;
        stage->deliverer = deliverer;
        stage->elevator = elevator;
        std::ranges::copy(floors, stage->floors.begin());
        stage->Begin();
    }

    void MoveTo(HangarId id)
    {
        if (stage) {
            hangar.income = production::PredictIncome(stage->context);
            left.push_back(hangar);
            const Number money = stage->money;
            stage.reset();
            hangar = {.id = id};
            Build();
            stage->money = money;
        } else {
            hangar = {.id = id};
            Build();
        }
        const bool isFirst = id == HangarId::FirstHangar;
        for (production::BaseWorkArea* area : std::initializer_list<production::BaseWorkArea*>{
                 stage->context.deliverer.Get(), stage->context.elevator.Get(),
                 stage->context.engineers[0].Get()}) {
            if (isFirst) {
                area->OverrideUnlockCost(Number(FirstAreaPrice));
            }
            area->Unlock();
        }
    }

    void Act()
    {
        const Number earned = std::exchange(stage->earned, Number::Zero);
        stage->money += earned;
        hangar.progress += earned;

        const economy::HangarBalance* next = Balance().GetNextHangar(hangar.id);
        const bool mayMove = next && rockets >= next->rocketsToUnlock;
        // He keeps a little to hire his first crew there.
        if (mayMove && stage->money >= next->unlockCost * 1.01) {
            stage->money -= next->unlockCost;
            MoveTo(next->hangarId);
            Print("opens " + next->hangarId.ToString());
            return;
        }
        if (!hangar.hasPayload && (hangar.progress * 2 >= Goal() || stage->money >= PayloadPrice() * 3) &&
            stage->money >= PayloadPrice()) {
            stage->money -= PayloadPrice();
            hangar.hasPayload = true;
        }
        if (hangar.hasPayload && hangar.progress >= Goal()) {
            Launch();
            return;
        }
        // A tap buys one level, or as many as cost next to nothing.
        const Number small = stage->money * 0.02;
        bool bought = BuyBest(mayMove ? next : nullptr);
        while (bought && lastPrice < small && BuyBest(mayMove ? next : nullptr)) {
        }
        waited = bought || CanBuyAnything() ? 0 : waited + Step;
        if (played < 1800) {
            longestWait = std::max(longestWait, waited);
        }
    }

    void Launch()
    {
        ++rockets;
        Print(fmt::format("launches {} from {}", hangar.mission, hangar.id.ToString()));
        ++hangar.mission;
        hangar.progress = Number::Zero;
        hangar.hasPayload = false;
        Build();
        played += LaunchTime;
        clock += LaunchTime;
    }

    // What the floors could work off, and what reaches them.
    struct Flow {
        Number work, supply, income;
    };
    Flow Measure()
    {
        Flow flow;
        const Area deliverer{&stage->deliverer, economy::Workstation::Deliverer};
        const Area elevator{&stage->elevator, economy::Workstation::Elevator};
        flow.supply =
            std::min(Rate(deliverer, deliverer.record->level), Rate(elevator, elevator.record->level));
        const WorkAreaBalance& lift = Row(elevator, elevator.record->level);
        const double trip = lift.loadTime + lift.roundTripTime + lift.unloadTime;
        Number rest = flow.supply;
        for (const auto& floor : stage->floors) {
            if (!floor->locked) {
                const Area area{floor.get(), economy::Workstation::Platform};
                const WorkAreaBalance& row = Row(area, floor->level);
                const Number rate = Rate(area, floor->level);
                // The elevator fills the lower floors first, with more than they can use.
                const Number share = std::min(rest, row.GetTotalCapacity(row.workerCount) * (2.1 / trip));
                rest -= share;
                flow.work += rate;
                flow.income += std::min(share, rate);
            }
        }
        return flow;
    }

    // Buys what serves the income best, if the player can pay it.
    bool BuyBest(const economy::HangarBalance* savingFor)
    {
        for (std::size_t i = 0; i < stage->floors.size(); ++i) {
            if (stage->floors[i]->locked) {
                lastPrice = stage->context.engineers[i]->UnlockCost();
                return stage->context.engineers[i]->Unlock();
            }
        }
        const Flow flow = Measure();
        Area best{&stage->deliverer, economy::Workstation::Deliverer};
        if (flow.income < flow.work * 0.97) {
            const Area elevator{&stage->elevator, economy::Workstation::Elevator};
            if (Rate(elevator, elevator.record->level) < Rate(best, best.record->level)) {
                best = elevator;
            }
        } else {
            double bestValue = 0;
            for (const auto& floor : stage->floors) {
                const Area area{floor.get(), economy::Workstation::Platform};
                const double value = Value(area);
                if (value > bestValue) {
                    bestValue = value;
                    best = area;
                }
            }
        }
        const int level = best.record->level;
        if (level >= Row(best, level).kind->maxLevel) {
            return false;
        }
        lastPrice = Row(best, level).upgradeCost;
        if (stage->money < lastPrice ||
            (savingFor && !PaysOff(best, flow, savingFor->unlockCost - stage->money)) ||
            (!hangar.hasPayload && hangar.progress * 2 >= Goal())) {
            return false;
        }
        stage->money -= lastPrice;
        ++best.record->level;
        economy::BalanceDatabaseProvider::OnInstanceChange().Raise();
        return true;
    }

    bool CanBuyAnything()
    {
        std::vector<Area> areas{{&stage->deliverer, economy::Workstation::Deliverer},
                                {&stage->elevator, economy::Workstation::Elevator}};
        for (const auto& floor : stage->floors) {
            areas.push_back({floor.get(), economy::Workstation::Platform});
        }
        return std::ranges::any_of(areas, [this](const Area& area) {
            return !area.record->locked && stage->money >= Row(area, area.record->level).upgradeCost;
        });
    }

    // Income for money, of the next level or of the whole way to the next milestone.
    double Value(const Area& area) const
    {
        const int level = area.record->level;
        const WorkAreaBalance& row = Row(area, level);
        if (level >= row.kind->maxLevel) {
            return 0;
        }
        const double next = ((Rate(area, level + 1) - Rate(area, level)) / row.upgradeCost).ToDouble();
        Number price;
        for (int i = level; i < row.nextBoostLevel; ++i) {
            price += Row(area, i).upgradeCost;
        }
        return std::max(next, ((Rate(area, row.nextBoostLevel) - Rate(area, level)) / price).ToDouble());
    }

    // Whether the upgrade brings its price back before the player has saved up for what he wants.
    bool PaysOff(const Area& area, const Flow& flow, const Number& missing) const
    {
        const double growth =
            (Rate(area, area.record->level + 1) / Rate(area, area.record->level)).ToDouble() - 1;
        return Seconds(missing, flow.income) >
               1.3 * Seconds(lastPrice, flow.income) / std::max(growth * 0.5, 1e-9);
    }

    void Run(double seconds)
    {
        stage->Run(seconds, 1 / Step);
        played += seconds;
        clock += seconds;
        visitLeft -= seconds;
        if (options.visitSeconds > 0 && visitLeft <= 0) {
            const double away = 86400.0 / 3 - options.visitSeconds;
            Number income = production::PredictIncome(stage->context);
            for (const Hangar& other : left) {
                income += other.income;
            }
            stage->earned += income * (away * economy::RemoteSettings::IdleReward::IdleRewardRatio.Value());
            clock += away;
            visitLeft = options.visitSeconds;
        }
    }

    void Print(const std::string& what)
    {
        fmt::print("day {:5.2f}  played {:7.1f} min  (+{:5.1f})  {}\n", clock / 86400, played / 60,
                   (played - lastPrinted) / 60, what);
        std::fflush(stdout);
        lastPrinted = played;
    }

    const Options options;
    std::optional<production::HangarStage> stage;
    Hangar hangar;
    std::vector<Hangar> left;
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
        (std::strcmp(arguments[i], "--visits") == 0 ? options.visitSeconds : options.hours) =
            std::strcmp(arguments[i], "--visits") == 0 ? value * 60 : value;
    }
    Game(options).Play();
}
