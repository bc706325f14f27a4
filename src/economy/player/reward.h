#pragma once

#include "core/save/reward_models.h"
#include "economy/currency/currency.h"

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace economy {

/// What a record promises the player: currency, items or draws from a drop table. A drop table is drawn once,
/// at the first look, and gives what was shown. Keep the reward between showing and granting it.
class Reward {
public:
    enum class DropTableType { SuperWorker, IncomeBoost, Generic };

    explicit Reward(core::CurrencyRewardModel currency) : model(currency) {}
    explicit Reward(core::ItemRewardModel item) : model(std::move(item)) {}
    explicit Reward(core::DropTableRewardModel dropTable) : model(std::move(dropTable)) {}
    /// The first of item, currency and drop table that is set.
    explicit Reward(const core::GenericRewardModel& reward);

    std::string Id() const;
    int Amount() const;
    bool HasValue() const;
    std::string Name() const;
    std::string FullName() const;

    /// The record inside; none when it is of another kind.
    template <class Model>
    const Model* As() const
    {
        return std::get_if<Model>(&model);
    }
    /// What a currency reward pays now: seconds of production have become an amount, in the currency of the
    /// hangar on screen.
    Currency CurrencyReward() const;
    /// What a drop table gives, and the kind that this makes it.
    const std::vector<std::string>& Prizes() const;
    DropTableType Type() const;
    /// Takes in what another drop table gives, which is then granted and shown together.
    void Join(const Reward& more);

    /// Gives it to the player and shows it. Hard currency can feed the piggy bank too. Equal items are shown
    /// together when they are stacked.
    void Apply(CurrencyEarnSource source, bool applyToPiggyBank, bool stackItems) const;

private:
    std::variant<core::CurrencyRewardModel, core::ItemRewardModel, core::DropTableRewardModel> model;
    mutable std::optional<std::vector<std::string>> prizes;
};

/// Gives items and shows them; an unknown item is logged and left out.
void ApplyItemReward(std::string_view itemId, int amount, bool stackItems = true);

/// Draws from a drop table until only things are left that can be given: boxes and tables inside are opened.
std::vector<std::string> DrawPrizes(std::string_view tableId, int draws);
/// Settles now on what a battery drop will give: the first prize, as often as there are prizes.
core::ItemRewardModel DrawItemReward(const core::DropTableRewardModel& reward);

} // namespace economy
