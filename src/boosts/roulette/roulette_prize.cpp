#include "boosts/roulette/roulette_prize.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "economy/game_context.h"
#include "economy/items/catalog.h"
#include "economy/items/item_ids.h"
#include "foundation/data/enum.h"

#include <fmt/format.h>

namespace boosts {

using economy::Currency;
using economy::Reward;

namespace {

/// Calls the function of the prize's own kind.
template <class... Functions>
struct ByKind : Functions... {
    using Functions::operator()...;
};
template <class... Functions>
ByKind(Functions...) -> ByKind<Functions...>;

// Whether it has taken the other one in.
bool Add(RoulettePrize& prize, const RoulettePrize& other)
{
    const auto add = ByKind{[](BoostPrize& to, const BoostPrize& more) {
                                to.multiplier += to.duration == more.duration ? more.multiplier : 0;
                                return to.duration == more.duration;
                            },
                            [](Currency& to, const Currency& more) {
                                to.value += to.type == more.type ? more.value : foundation::Number::Zero;
                                return to.type == more.type;
                            },
                            [](ItemPrize& to, const ItemPrize& more) {
                                to.count += to.itemId == more.itemId ? more.count : 0;
                                return to.itemId == more.itemId;
                            },
                            [](DrawnPrize& to, const DrawnPrize& more) {
                                const bool isSame = to.reward.Type() == more.reward.Type();
                                if (isSame) {
                                    to.reward.Join(more.reward);
                                }
                                return isSame;
                            },
                            [](const auto&, const auto&) { return false; }};
    return std::visit(add, prize, other);
}

} // namespace

std::optional<RoulettePrize> ToPrize(const core::BoostRouletteRewardModel& model)
{
    const Reward reward(model);
    if (!reward.HasValue()) {
        if (model.multiplier.value > 0 && model.multiplier.duration > 0) {
            return BoostPrize{model.multiplier.value, model.multiplier.duration};
        }
        return std::nullopt;
    }
    if (const auto* currency = reward.As<core::CurrencyRewardModel>()) {
        if (currency->amount < 0 || currency->type == core::CurrencyType::Resource) {
            return std::nullopt;
        }
        return reward.CurrencyReward();
    }
    if (const auto* item = reward.As<core::ItemRewardModel>()) {
        if (item->amount <= 0 || !economy::CatalogDatabase::Instance().FindItem(item->itemId)) {
            return std::nullopt;
        }
        return ItemPrize{item->itemId, item->amount};
    }
    try {
        if (reward.Amount() > 0) {
            return DrawnPrize{reward};
        }
    } catch (const std::exception&) {
        // there is no such table
    }
    return std::nullopt;
}

std::size_t Stack(std::vector<RoulettePrize>& won, const RoulettePrize& prize)
{
    for (std::size_t place = 0; place < won.size(); ++place) {
        if (Add(won[place], prize)) {
            return place;
        }
    }
    won.push_back(prize);
    return won.size() - 1;
}

void Pay(const RoulettePrize& prize)
{
    std::visit(ByKind{[](const BoostPrize& boost) {
                          const std::string id(economy::ItemIds::RouletteBoost);
                          core::Get<IncomeBoostManager>().ActivateGlobalBoost(
                              {.id = id,
                               .type = core::IncomeBoostType::Global,
                               .duration = boost.duration,
                               .multiplier = static_cast<float>(boost.multiplier),
                               .color = economy::IncomeBoostColor::Gear});
                          economy::Context().feedback->ShowMultiplier(id,
                                                                      static_cast<float>(boost.multiplier));
                      },
                      [](const Currency& currency) {
                          currency.EarnSilent(economy::CurrencyEarnSource::Roulette);
                          economy::Context().feedback->ShowCurrency(currency);
                      },
                      [](const ItemPrize& item) { economy::ApplyItemReward(item.itemId, item.count); },
                      [](const DrawnPrize& drawn) {
                          drawn.reward.Apply(economy::CurrencyEarnSource::Roulette, false, true);
                      }},
               prize);
}

std::string AmountText(const RoulettePrize& prize)
{
    return std::visit(
        ByKind{[](const BoostPrize& boost) { return fmt::format("{}x", boost.multiplier); },
               [](const Currency& currency) {
                   const bool isSoft = currency.type == core::CurrencyType::Soft ||
                                       currency.type == core::CurrencyType::SeasonSoft;
                   return (isSoft ? "" : "+") + currency.ToFormattedString();
               },
               [](const ItemPrize& item) { return fmt::format("x{}", item.count); },
               [](const DrawnPrize& drawn) { return fmt::format("x{}", drawn.reward.Amount()); }},
        prize);
}

std::string KindOf(const RoulettePrize& prize)
{
    return std::visit(
        ByKind{[](const BoostPrize&) -> std::string { return "Multiplier"; },
               [](const Currency& currency) { return std::string(foundation::EnumName(currency.type)); },
               [](const ItemPrize& item) {
                   const auto* known = economy::CatalogDatabase::Instance().FindItem(item.itemId);
                   return std::string(known ? foundation::EnumName(known->Class()) : "");
               },
               [](const DrawnPrize&) -> std::string { return "DropTable"; }},
        prize);
}

} // namespace boosts
