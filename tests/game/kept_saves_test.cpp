#include "boosts/actors/instant_boost_manager.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/idle_reward_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_database.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/mission/mission_events.h"
#include "production/research/research_center.h"
#include "production/rocket/payload.h"
#include "progression/map/places.h"
#include "progression/seasons/season_manager.h"
#include "screens/season/season_ui.h"
#include "shop/battery_shop.h"
#include "shop/chest_shop.h"
#include "shop/exchange.h"
#include "shop/leader_shop.h"
#include "source_folder.h"
#include "ui/hud/persistent_ui.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <set>
#include <sstream>

// Saves of one player on his first, tenth and 45th day, and beside each a text with what the rules make of
// it. A change of balance shows there as a difference, and so does a fault that nobody has thought of. Who
// means it writes the texts anew: KEEP=1 build/release/tests -tc="*kept saves*"

namespace {

using economy::Player;
using foundation::Number;
using production::Mission;

class Book {
public:
    /// Chance begins anew, so that no subject depends on those before it.
    void Begin(std::string_view subject)
    {
        foundation::RandomProvider::Instance().Seed(1);
        text += fmt::format("{}{}\n", text.empty() ? "" : "\n", subject);
    }
    template <class... Args>
    void Add(fmt::format_string<Args...> line, Args&&... args)
    {
        text += "  " + fmt::format(line, std::forward<Args>(args)...) + "\n";
    }
    const std::string& Text() const { return text; }

private:
    std::string text;
};

std::string Nice(const Number& amount)
{
    return amount.ToNiceString(true, "0.##");
}

std::string PriceOf(const shop::Sale& sale)
{
    return fmt::format("{} for {}, {} % off", sale.id, sale.price.ToString(), sale.discount);
}

void TellOfIncome(Book& book)
{
    book.Begin("Income a second, by hangar: lasting, now, away");
    core::GameSession& session = *core::GameSession::Current();
    for (const core::HangarId& place : session.Model().availableHangars) {
        const core::GameInfo& hangar = *session.Hangar(place);
        book.Add("{}: {}, {}, {}", place.ToString(), Nice(boosts::GetProductionPerSecond(hangar)),
                 Nice(boosts::GetIncomePerSecond(hangar)), Nice(boosts::GetIdleRewardPerSecond(hangar)));
    }
    book.Add("all boosts together: {}x", core::Get<boosts::IncomeBoostManager>().TotalMultiplier());
}

void TellOfPrices(Book& book)
{
    book.Begin("Prices");
    const Mission& mission = core::Get<Mission>();
    const auto level = [&book](const char* who, production::BaseWorkArea& area) {
        book.Add("{}: {} for level {}", who,
                 Nice(area.IsLocked() ? area.UnlockCost() : area.GetUpgradeCost(1)),
                 area.IsLocked() ? 1 : area.Level() + 1);
    };
    level("deliverer", *mission.deliverer);
    level("elevator", *mission.elevator);
    level("lowest floor", *mission.engineers.front());
    level("highest floor", *mission.engineers.back());
    book.Add("the rocket: {}, its payload: {}", Nice(mission.objectives->RocketBuild().goal),
             mission.payload ? Nice(mission.payload->Cost()) : "bought");
    if (const auto* next = progression::Places().GetHangarBalance(progression::NextPlace())) {
        book.Add("{}: {}, {} launches from now", next->hangarId.ToString(), Nice(next->unlockCost),
                 progression::RocketsUntilSale(*next));
    }
    const auto research = [&book](const production::ResearchSet& set) {
        for (const production::Research& each : set.Researches()) {
            book.Add("research {}: {} for {}", static_cast<int>(each.Id()), each.BonusText(),
                     each.IsComplete() ? "nothing more" : each.Price().ToString());
        }
    };
    research(core::Get<production::ResearchCenter>().Global());
    research(*mission.info->researches);
}

void TellOfShop(RunningGame& game, Book& book)
{
    book.Begin("The shop of a new day");
    game.Command("option EndDailyOffers");
    shop::BatteryShop& batteries = core::Get<shop::BatteryShop>();
    batteries.Refresh();
    book.Add("battery of the day: {}", PriceOf(batteries.OfTheDay()));
    for (const shop::Sale& sale : batteries.Others()) {
        book.Add("battery: {}", PriceOf(sale));
    }
    shop::LeaderShop& leaders = core::Get<shop::LeaderShop>();
    leaders.Refresh();
    book.Add("leader of the day: {} cards, {}", leaders.OfTheDay().cards, PriceOf(leaders.OfTheDay().sale));
    for (const shop::LeaderShop::Pack& pack : leaders.Others()) {
        book.Add("leader: {} cards, {}", pack.cards, PriceOf(pack.sale));
    }
    for (const shop::Sale& chest : shop::Chests()) {
        book.Add("chest of {} cards: {}", shop::ContentsOf(chest.id).cards, PriceOf(chest));
    }
    for (const shop::CurrencyExchange& exchange : shop::CurrencyExchanges()) {
        book.Add("{} for {}", exchange.Payout().ToString(), exchange.ToSale().price.ToString());
    }
    Player& player = Player::Current();
    player.hardCurrencyWallet.EarnSilent(1000, economy::CurrencyEarnSource::Hack);
    const int before = player.hardCurrencyWallet.Current();
    const shop::Sale battery = batteries.OfTheDay();
    const bool isBought = shop::Purchase(battery);
    book.Add("the battery was {}, for {} Space Cash", isBought ? "bought" : "too dear",
             before - player.hardCurrencyWallet.Current());
}

void TellOfPrizes(Book& book)
{
    book.Begin("Prizes");
    Player& player = Player::Current();
    const production::MissionPay pay = production::LatestPay(*core::Get<Mission>().info);
    book.Add("the last rocket: {}, {} supplies, {} Space Cash", pay.chest.empty() ? "no chest" : pay.chest,
             pay.resourceAmount, pay.credits);
    for (int rocket = 1; rocket <= 3; ++rocket) {
        book.Add("rocket {} from now: {}", rocket,
                 economy::Rewards::GetLaunchReward(pay.launch + rocket, false));
    }
    for (int openings = 0; openings < 2; ++openings) {
        player.piggyBank.Open();
        const int before = player.piggyBank.CurrentReward();
        player.piggyBank.EarnSilent(100);
        book.Add("of 100 Space Cash the piggy bank keeps {} at level {}",
                 player.piggyBank.CurrentReward() - before, player.piggyBank.Level());
    }
    const auto& dog = core::Get<boosts::InstantBoostManager>();
    book.Add("the dog: {}x for {} s", dog.Multiplier(), dog.Duration());
    for (int gift = 0; gift < 5; ++gift) {
        const boosts::Gift drawn = core::Get<boosts::GiftManager>().Draw();
        book.Add("gift: {}{}", drawn.reward.ToString(), drawn.isFree ? ", free" : "");
    }
    auto& wheel = core::Get<boosts::BoostRoulette>();
    wheel.ResetCooldown();
    wheel.Refresh();
    for (const boosts::BoostRoulette::Slice& slice : wheel.Slices()) {
        book.Add("wheel: {} {}", boosts::KindOf(slice.prize), boosts::AmountText(slice.prize));
    }
}

void TellOfWork(RunningGame& game, Book& book)
{
    book.Begin("Ten minutes of work with two more floors and twenty levels each");
    const Mission& mission = core::Get<Mission>();
    game.Command("option Coins 1e300");
    for (int hired = 0; const auto& floor : mission.engineers) {
        hired += floor->IsLocked() && hired < 2 && floor->Unlock();
    }
    for (production::BaseWorkArea* area : production::WorkAreasOf(mission)) {
        if (!area->IsLocked()) {
            area->UpgradeFloor(20);
        }
    }
    Number earned;
    const auto counting = core::Get<production::MissionEvents>().OnEarnings.Subscribe(
        [&earned](const Number& amount, const auto&...) { earned += amount; });
    std::set<int> storeys; // on which somebody has dropped a crate
    for (int second = 0; second < 600; second += 5) {
        game.Command("advance 5");
        for (engine::Object* crate : engine::ui::FindAll("Pickup")) {
            storeys.insert(static_cast<int>(std::floor(crate->WorldPosition().y / production::FloorHeight)));
        }
    }
    const auto open =
        std::ranges::count_if(mission.engineers, [](const auto& floor) { return !floor->IsLocked(); });
    book.Add("{} coins, and crates on {} storeys; {} floors are open", Nice(earned), storeys.size(), open);
}

std::string Purse()
{
    const Player& player = Player::Current();
    return fmt::format("{} coins, {} Space Cash, {} gems, {} skill points, {} items, {}x",
                       Nice(player.softCurrencyWallet.Current()), player.hardCurrencyWallet.Current(),
                       player.adCurrencyWallet.Current(), player.skillCurrencyWallet.Current(),
                       player.inventory.Items().size(),
                       core::Get<boosts::IncomeBoostManager>().TotalMultiplier());
}

// The game is killed while he sits at the wheel with something won, and started twice.
void TellOfOwedPrize(const std::filesystem::path& save, engine::DateTime now, Book& book)
{
    book.Begin("A spin of the wheel, paid after the game was killed");
    const SaveFolder killed;
    std::filesystem::create_directories(killed.save.parent_path());
    {
        const SaveFolder folder;
        std::filesystem::create_directories(folder.save.parent_path());
        std::filesystem::copy_file(save, folder.save);
        RunningGame game(folder.path, "", now);
        game.Load();
        auto& wheel = core::Get<boosts::BoostRoulette>();
        wheel.ResetCooldown();
        wheel.Refresh();
        wheel.Spin();
        wheel.EndSpin();
        game.Command("save");
        std::filesystem::copy_file(folder.save, killed.save);
        book.Add("won: {}, {}", boosts::KindOf(wheel.Won().front()), boosts::AmountText(wheel.Won().front()));
        book.Add("then: {}", Purse());
    }
    for (const char* start : {"after a start", "and another"}) {
        RunningGame game(killed.path, "", now);
        game.Load();
        book.Add("{}: {}", start, Purse());
    }
}

void TellOfSeason(RunningGame& game, Book& book)
{
    auto& seasons = core::Get<progression::SeasonManager>();
    for (const char* which : {"The season's prizes", "Those of the next one"}) {
        book.Begin(which);
        if (!seasons.IsOpen()) {
            book.Add("none yet");
            continue;
        }
        auto& page = *ui::PersistentUI::Current()->Find<ui::SeasonUI>();
        page.Open();
        const std::vector<engine::Object*> steps = engine::ui::FindAll("SeasonUI/Step");
        for (std::size_t below = 1; below <= std::min<std::size_t>(8, steps.size()); ++below) {
            book.Add("{}", engine::ui::TextOn(*steps[steps.size() - below]));
        }
        page.Close();
        game.Command(fmt::format("away {}", 21 * 86400));
    }
}

void Compare(const std::string& told, const std::filesystem::path& file)
{
    if (std::getenv("KEEP")) {
        std::ofstream(file) << told;
        return;
    }
    std::istringstream now(told);
    std::ifstream kept(file);
    std::string line;
    for (std::string before; std::getline(kept, before);) {
        std::getline(now, line);
        CHECK_EQ(line, before);
    }
    CHECK_FALSE(std::getline(now, line));
}

} // namespace

TEST_CASE("Whatever the rules make of kept saves stands beside them")
{
    struct Kept {
        const char* name;
        engine::DateTime left;
    };
    for (const Kept& kept :
         {Kept{"day_01", {2026, 1, 6, 0, 17, 25}}, Kept{"day_10", {2026, 1, 15, 0, 59, 29}},
          Kept{"day_45", {2026, 2, 19, 3, 44, 54}}}) {
        CAPTURE(kept.name);
        const std::filesystem::path source = SourceFolder() / "tests/game/kept" / kept.name;
        const SaveFolder folder;
        std::filesystem::create_directories(folder.save.parent_path());
        std::filesystem::copy_file(source.string() + ".json", folder.save);
        Book book;
        {
            RunningGame game(folder.path, "", kept.left.AddSeconds(3600));
            game.Load();
            TellOfIncome(book);
            TellOfPrices(book);
            TellOfPrizes(book);
            TellOfShop(game, book);
            TellOfWork(game, book);
            TellOfSeason(game, book);
        }
        TellOfOwedPrize(source.string() + ".json", kept.left.AddSeconds(3600), book);
        Compare(book.Text(), source.string() + ".txt");
    }
}
