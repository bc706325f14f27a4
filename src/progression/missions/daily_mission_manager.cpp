#include "progression/missions/daily_mission_manager.h"

#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"
#include "progression/analytics.h"

#include <algorithm>

namespace progression {

using core::TutorialStepId;
using economy::CurrencyEarnSource;
using economy::Player;
using engine::DateTime;
using engine::TimeSpan;
namespace Remote = economy::RemoteSettings::PlayerMissions;

namespace {

constexpr TimeSpan SlotTime = TimeSpan::FromHours(4);
constexpr TimeSpan FreeReplaceTime = TimeSpan::FromDays(1);
/// Easy ones, done within minutes.
constexpr std::string_view GuidedMissions[] = {"92", "88", "0"};

bool IsGuided()
{
    return !core::Tutorial().IsStepComplete(TutorialStepId::MissionCenter);
}

} // namespace

DailyMissionManager::DailyMissionManager(core::PlayerMissionsModel& saved, Deeds& deeds) : model(saved)
{
    subscriptions += deeds.OnDone.Subscribe([this](Deed deed, int times) { Count(deed, times); });
    // Not before the guide is there: what is drawn depends on how far he has led the player.
    subscriptions += core::GameSession::Current()->OnGameSessionInitialized.Subscribe([this] {
        if (HasVisited()) {
            Fill();
        }
    });
}

int DailyMissionManager::Slots()
{
    // With a slip in the remote value, the page would have too many empty slots to be drawn.
    const auto most = static_cast<int>(economy::JsonDatabase<DailyMissionTable>().missions.size());
    return std::min(Remote::MaxMissions.Value(), most);
}

int DailyMissionManager::CountReady() const
{
    const auto complete =
        std::ranges::count_if(Missions(), [](const auto& mission) { return IsComplete(*mission); });
    const auto chests =
        std::ranges::count(Player::Current().inventory.Items(), economy::ItemIds::SuperMissionLootBox,
                           &core::ItemInstance::itemId);
    return static_cast<int>(complete + chests);
}

int DailyMissionManager::MissionsPerChest()
{
    return Remote::MissionsToReward.Value();
}

std::shared_ptr<core::DefinedDailyMission> DailyMissionManager::Find(std::string_view instanceId) const
{
    const auto found = std::ranges::find_if(
        model.dailyMissions, [&](const auto& mission) { return mission->missionInstanceId == instanceId; });
    return found == model.dailyMissions.end() ? nullptr : *found;
}

// Slots

void DailyMissionManager::Visit()
{
    model.hasVisitedMissionCenter = true;
    Fill(); // the clock may have been set back since the game began
}

engine::Routine DailyMissionManager::FollowSlots()
{
    for (;;) {
        co_await engine::RealSeconds{1};
        if (!SlotEnds().empty() && SlotEnds().front() <= engine::UtcNow()) {
            Fill();
        }
    }
}

void DailyMissionManager::EvaluateSlots()
{
    const DateTime now = engine::UtcNow();
    std::vector<DateTime>& ends = model.dailyMissionsCooldownDates;
    std::erase_if(ends, [now](DateTime end) { return end <= now; });
    std::ranges::sort(ends);
    int slot = 0;
    for (DateTime& end : ends) { // they may be of a clock that was ahead
        end = std::min(end, now + SlotTime * ++slot);
    }
    model.dailyMissionFreeReplaceDate = std::min(model.dailyMissionFreeReplaceDate, now);
}

void DailyMissionManager::Fill()
{
    EvaluateSlots();
    std::erase_if(model.dailyMissions, [](const auto& mission) {
        const bool isUnknown = !FindDailyMission(mission->missionId);
        if (isUnknown) {
            engine::Log::Warning(
                "[Missions] There is no mission \"{}\" any more; another one takes its place",
                mission->missionId);
        }
        return isUnknown;
    });
    while (static_cast<int>(model.dailyMissions.size() + SlotEnds().size()) < Slots()) {
        const auto mission = NextMission();
        if (!mission) {
            break;
        }
        model.dailyMissions.push_back(mission);
    }
    OnChange();
}

std::shared_ptr<core::DefinedDailyMission> DailyMissionManager::NextMission() const
{
    if (IsGuided()) {
        for (const std::string_view id : GuidedMissions) {
            if (std::ranges::none_of(model.dailyMissions,
                                     [id](const auto& mission) { return mission->missionId == id; })) {
                return MakeMission(*FindDailyMission(id), false);
            }
        }
    }
    return DrawMission(model.dailyMissions);
}

// Progress

void DailyMissionManager::Count(Deed deed, int times)
{
    if (!Contains(economy::JsonDatabase<DailyMissionTable>().counts, deed)) {
        return;
    }
    const MissionList missions = model.dailyMissions; // handlers may change it
    for (const auto& mission : missions) {
        const DailyMission* kind = FindDailyMission(mission->missionId);
        if (!kind || !Contains(kind->counts, deed) || IsComplete(*mission)) {
            continue;
        }
        const int before = mission->progress;
        mission->progress += std::min(times, mission->objective - before);
        OnProgress(*mission, before);
        if (IsComplete(*mission)) {
            OnChange();
        }
    }
}

// Pay

economy::Reward DailyMissionManager::RewardOf(const Mission& mission)
{
    for (const std::string& id : mission.rewardIds) {
        if (economy::CatalogDatabase::Instance().FindItem(id)) {
            return economy::Reward(core::ItemRewardModel{id, 1});
        }
    }
    constexpr int insteadOfLostItem = 5;
    return economy::Reward(core::CurrencyRewardModel{
        core::CurrencyType::Hard,
        mission.hardCurrencyReward > 0 ? mission.hardCurrencyReward : insteadOfLostItem});
}

bool DailyMissionManager::Claim(std::string_view instanceId)
{
    const std::shared_ptr<Mission> mission = Find(instanceId);
    if (!mission || !IsComplete(*mission)) {
        return false;
    }
    const economy::Reward reward = RewardOf(*mission);

    std::erase(model.dailyMissions, mission);
    ++model.completedMissionCount;
    EvaluateSlots();
    std::vector<DateTime>& ends = model.dailyMissionsCooldownDates;
    ends.push_back((ends.empty() ? engine::UtcNow() : ends.back()) + SlotTime);

    if (MissionsPerChest() > 0 && model.completedMissionCount % MissionsPerChest() == 0) {
        Player::Current().inventory.Add(economy::ItemIds::SuperMissionLootBox);
    }
    reward.Apply(CurrencyEarnSource::DailyMission, true, true);
    if (reward.As<core::ItemRewardModel>()) {
        economy::Context().itemEarned(reward.Id(), economy::ItemSource::DailyMission);
    }
    Analytics::ClaimDailyMission(mission->missionId, mission->startDate);
    Fill(); // another slot's time may have come just now
    return true;
}

int DailyMissionManager::ReplaceCost() const
{
    const bool isFree = engine::TimeSince(model.dailyMissionFreeReplaceDate) >= FreeReplaceTime;
    return isFree ? 0 : Remote::ReplaceCost.Value();
}

bool DailyMissionManager::Replace(std::string_view instanceId, int cost)
{
    const std::shared_ptr<Mission> old = Find(instanceId);
    if (!old || IsComplete(*old)) {
        return false;
    }
    MissionList others = model.dailyMissions;
    std::erase(others, old);
    const std::shared_ptr<Mission> next = DrawMission(others);
    if (!next || (cost > 0 && !Player::Current().hardCurrencyWallet.Spend(cost))) {
        return false;
    }
    std::ranges::replace(model.dailyMissions, old, next);
    model.dailyMissionFreeReplaceDate = engine::UtcNow();
    Analytics::ReplaceDailyMission(old->missionId,
                                   static_cast<float>(old->progress) / static_cast<float>(old->objective),
                                   next->missionId, cost);
    OnChange();
    return true;
}

} // namespace progression
