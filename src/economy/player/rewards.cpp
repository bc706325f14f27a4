/*
 * Handles the daily reward and chooses the loot box for a rocket launch. A claim picks the entry
 * at the saved index, moves the saved time and index on, and leaves the payout to Give, which
 * returns a summary of what was given. Days change at local midnight, so saved times are converted
 * to local time before they are compared.
 */
#include "economy/player/rewards.h"

#include "core/save/player_model.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"

#include <algorithm>
#include <sstream>

namespace economy {

namespace {

engine::DateTime Tomorrow()
{
    return engine::LocalNow().Date().AddDays(1);
}

} // namespace

std::vector<std::string> DailyReward::ItemIds() const
{
    std::vector<std::string> ids;
    std::istringstream parts(rewards);
    // Spaces are removed inside an id as well as around it, and empty parts are dropped: "a, b,,c"
    // gives a, b and c.
    for (std::string id; std::getline(parts, id, ',');) {
        // The parameter is unsigned because std::isspace is undefined for negative char values,
        // which bytes outside ASCII can be.
        std::erase_if(id, [](unsigned char c) { return std::isspace(c); });
        if (!id.empty()) {
            ids.push_back(id);
        }
    }
    return ids;
}

engine::TimeSpan Rewards::DailyRewardTimeLeft()
{
    // A clock that was set forward and back again must not lock the rewards until that far day.
    if (model.nextDailyRewardTime.ToLocalTime() > Tomorrow()) {
        model.nextDailyRewardTime = Tomorrow();
    }
    return model.nextDailyRewardTime.ToLocalTime() - engine::LocalNow();
}

int Rewards::CurrentDailyRewardIndex() const
{
    const auto size = static_cast<int>(JsonDatabase<DailyRewardDatabase>().dailyRewards.size());
    // The saved index may not fit the current list: with 7 rewards, 9 becomes 2 and a negative one
    // becomes 0. The empty list is handled first, as a modulo by 0 is undefined.
    return size == 0 ? 0 : std::max(0, model.dailyRewardIndex) % size;
}

std::vector<DailyRewardPrizeSummary> Rewards::ClaimDailyReward(const SourcePosition& position)
{
    const auto& rewards = JsonDatabase<DailyRewardDatabase>().dailyRewards;
    if (!IsRewardAvailable() || rewards.empty()) {
        return {};
    }
    const DailyReward& reward = rewards[CurrentDailyRewardIndex()];
    // The reward was picked above, before the index moves; from here CurrentDailyRewardIndex would
    // mean the next one. After the last reward the index wraps to 0. Both values are set before
    // Give, so whatever it triggers already sees the new state.
    model.nextDailyRewardTime = Tomorrow();
    model.dailyRewardIndex = (CurrentDailyRewardIndex() + 1) % static_cast<int>(rewards.size());
    auto given = Give(reward, position);
    OnDailyRewardObtained(reward.day);
    return given;
}

std::string_view Rewards::GetNextLaunchReward()
{
    return GetLaunchReward(Context().totalRocketsLaunched() + 1, true);
}

std::string_view Rewards::GetLaunchReward(int rocketsLaunched, bool ignoreTutorialChests)
{
    if (!ignoreTutorialChests) {
        switch (rocketsLaunched) {
        case 2:
            return ItemIds::TutorialLootBox00;
        case 3:
            return ItemIds::TutorialLootBox01;
        case 10:
            return ItemIds::LaunchRocketLootBox01;
        }
    }
    // Without this check 0 would count as a multiple of ten below and earn that box.
    if (rocketsLaunched < 1) {
        return {};
    }
    // Launch 20 gives LaunchRocketLootBox02, 15 gives 01 and 17 gives 00. Launch 10 reaches this
    // point only when the special cases above are skipped.
    switch (rocketsLaunched % 10) {
    case 0:
        return ItemIds::LaunchRocketLootBox02;
    case 5:
        return ItemIds::LaunchRocketLootBox01;
    default:
        return ItemIds::LaunchRocketLootBox00;
    }
}

std::vector<DailyRewardPrizeSummary> Give(const DailyReward& reward, const SourcePosition& position)
{
    Player& player = Player::Current();
    std::vector<DailyRewardPrizeSummary> given;
    if (reward.starCredits > 0) {
        given.emplace_back(Currency(reward.starCredits, core::CurrencyType::Hard));
    }
    // The bank gets its share of the credits while the wallet still receives the full amount. With
    // 0 credits the bank does nothing.
    player.piggyBank.Earn(reward.starCredits, position);
    player.hardCurrencyWallet.Earn(reward.starCredits, CurrencyEarnSource::DailyReward, position);
    for (const std::string& id : reward.ItemIds()) {
        // One bad id costs only itself: it is logged, and the rest of the day's items are still
        // given.
        if (!CatalogDatabase::Instance().FindItem(id)) {
            engine::Log::Error("[Rewards] Day {} promises {}: there is no such item", reward.day, id);
            continue;
        }
        const ItemReference item = player.inventory.Add(id);
        if (item->itemClass == ToText(ItemClass::LootBox)) {
            // Boxes are opened at once, so the summary carries their contents and no closed box
            // waits for the player.
            given.emplace_back(OpenedLootBox{id, player.inventory.OpenLootBox(item)});
        } else {
            Context().itemEarned(id, ItemSource::DailyReward);
            given.emplace_back(EarnedItem{id});
        }
    }
    return given;
}

} // namespace economy
