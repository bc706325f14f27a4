#include "progression/seasons/season_manager.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_of.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"
#include "foundation/text/localization.h"
#include "foundation/version/application_version.h"
#include "production/crews/work_areas.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "progression/analytics.h"
#include "progression/seasons/season_prizes.h"

#include <algorithm>

namespace progression {

using core::GameSession;
using core::HangarId;
using economy::SeasonBalance;
using engine::DateTime;

namespace {

production::Mission* SeasonalMission()
{
    auto* mission = core::Find<production::Mission>();
    return mission && mission->info->HangarId().IsSeasonal() ? mission : nullptr;
}

/// Where the player was before he flew to the season.
void GoHome()
{
    GameSession& session = *GameSession::Current();
    session.ChangeGameContext(session.Model().currentHangar);
}

void SendLeadersHome()
{
    core::Get<production::SuperWorkerManager>().RemoveSeasonSuperWorkers();
}

} // namespace

void SeasonManager::Begin(core::SeasonEventModel& record)
{
    saved = &record;
    economy::GameContext& economy = economy::Context();
    economy.seasonAssets = [this] { return content ? &content->Tables() : nullptr; };
    economy.seasonLook = [this] { return content ? &content->Look() : nullptr; };
    economy.seasonHangar = [this] {
        return content && Season().currentHangar != HangarId::Invalid ? std::optional(Season().currentHangar)
                                                                      : std::nullopt;
    };

    auto& missions = core::Get<production::MissionEvents>();
    subscriptions += missions.OnMissionStart.Subscribe([this] { StartMission(); });
    subscriptions +=
        missions.OnWorkAreaUnlocked.Subscribe([this](production::BaseWorkArea& area) { PayFloor(area); });
    subscriptions += missions.OnPayloadBought.Subscribe([this] { PayPayload(); });
    subscriptions +=
        missions.OnWorkAreaUpgraded.Subscribe([this](production::BaseWorkArea& area, int levels) {
            if (area.Mission().info->HangarId().IsSeasonal()) {
                saved->current->totalWorkAreaLevel += levels;
            }
        });
    GameSession& session = *GameSession::Current();
    subscriptions += session.OnRocketLaunched.Subscribe([this] { Open(); });
    subscriptions += core::Tutorial().OnTutorialSequenceEnd.Subscribe([this](auto) { Open(); });
    subscriptions += core::ApplicationSession::Current()->OnPause.Subscribe([this](bool paused) {
        if (!paused) {
            FollowSchedule(); // the clock has moved on, or was set
        }
    });
    if (Season().IsSeasonRunningLocal()) {
        Open(); // whatever the server says, or whether it can be reached
    }
    FollowSchedule();
    if (!Season().IsSeasonRunningLocal()) {
        SendLeadersHome();
    }
}

void SeasonManager::FollowSchedule()
{
    following.Stop();
    following = Start(WaitForChanges());
}

engine::Routine SeasonManager::WaitForChanges()
{
    constexpr double shortestPause = 60;
    constexpr double longestPause = 15 * 60;
    double pause = shortestPause;
    for (;;) {
        source(WhichSeason::Now, [self = engine::Ref(this)](const auto& answer) {
            if (self && answer) {
                self->Take(*answer);
            }
        });
        const DateTime now = engine::UtcNow();
        const DateTime due = now < Season().startTimeUtc ? Season().startTimeUtc : Season().endTimeUtc;
        if (due <= now) {
            // Nobody could tell, or the answer isn't there yet.
            co_await engine::RealSeconds{pause};
            pause = std::min(2 * pause, longestPause);
            continue;
        }
        pause = shortestPause;
        while (engine::UtcNow() < due) {
            co_await engine::RealSeconds{1};
        }
    }
}

void SeasonManager::Take(const core::SeasonEventInfo& info)
{
    if (info.seasonId.empty()) {
        if (!info.active) {
            End();
        }
        return;
    }
    if (info.seasonId == Season().seasonId) {
        saved->current->Update(info);
    } else if (IsNews(info)) {
        End();
        saved->current = std::make_shared<core::CurrentSeasonEventModel>(info);
        GameSession::Current()->Save();
    } else {
        return;
    }
    Open();
    OnChange();
}

// A clock that is set back must neither end the season that the player is in nor begin one anew that he has
// been paid for.
bool SeasonManager::IsNews(const core::SeasonEventInfo& info) const
{
    const bool isOver = std::ranges::any_of(saved->history, [&](const core::HistorySeasonEventModel& over) {
        return over.seasonId == info.seasonId && over.HasJoinedSeason();
    });
    return !isOver && (!Season().HasJoinedSeason() || Season().startTimeUtc < info.startTimeUtc);
}

void SeasonManager::End()
{
    if (Season().IsNone()) {
        return;
    }
    const std::string name = foundation::Translate(Season().seasonNameLocalizationTag);
    const core::HangarSession* here = core::HangarSession::Current();
    const bool wasThere = here && here->Info().HangarId().IsSeasonal();
    if (content && !Season().isComplete &&
        GameSession::Current()->Hangar(Season().currentHangar)->CurrentObjective()->state ==
            core::ObjectiveStateEnum::MissionEndObjectiveState) {
        CountRocket(); // it was still in the air
    }
    if (wasThere) {
        GoHome();
    }
    SendLeadersHome();
    economy::NumberWallet& wallet = economy::Player::Current().seasonSoftCurrencyWallet;
    saved->history.emplace_back(Season(), wallet.Current(), wallet.TotalEarned());
    wallet.ResetWallet();
    saved->current = std::make_shared<core::CurrentSeasonEventModel>();
    content = nullptr;
    economy::DropSeason();
    GameSession::Current()->ForgetSeasonHangars();
    OnChange();
    OnEnded(name, wasThere);
}

void SeasonManager::Open()
{
    core::CurrentSeasonEventModel& season = *saved->current;
    if (content || season.IsNone() || !season.IsSeasonRunningServer() ||
        !economy::IsOpen(economy::Opening::Seasons) || foundation::ApplicationVersion() < season.minVersion ||
        core::Tutorial().InProgress(core::TutorialSequenceId::Main)) {
        return;
    }
    try {
        economy::DropSeason();
        content = std::make_unique<SeasonContent>(season.bundleId);
        SeasonBalance(); // whole, or not at all
    } catch (const std::exception& error) {
        engine::Log::Error("[Season] {} stays closed: {}", season.seasonId, error.what());
        content = nullptr;
        return;
    }
    if (season.currentHangar == HangarId::Invalid) {
        season.seasonNameLocalizationTag = SeasonBalance().SeasonLocalizationTag();
        season.currentHangar = SeasonBalance().FirstHangar();
        GameSession::Current()->ForgetSeasonHangars();
    } else if (season.HasJoinedSeason() && !season.isComplete &&
               GameSession::Current()->Hangar(season.currentHangar)->CurrentObjective()->state ==
                   core::ObjectiveStateEnum::MissionEndObjectiveState) {
        CountRocket(); // the game was left before he had seen it off
    }
    if (season.isComplete && season.nextSeasonStartTimeUtc == DateTime::MinValue) {
        AskForNext();
    }
    OnChange();
}

SeasonStanding SeasonManager::Standing() const
{
    const auto in = [](const auto& season) {
        return SeasonStanding{season.seasonId, season.seasonNameLocalizationTag, season.totalWorkAreaLevel};
    };
    // Between two seasons the next one is known already.
    return Season().IsSeasonRunningServer() ? in(Season())
           : History().empty()              ? SeasonStanding()
                                            : in(History().back());
}

HangarState SeasonManager::State() const
{
    return core::Tutorial().InProgress(core::TutorialSequenceId::Main) ? HangarState::Hidden
           : IsOpen()                                                  ? HangarState::Unlocked
                                                                       : HangarState::Locked;
}

bool SeasonManager::MayEnter(HangarId hangar) const
{
    return IsOpen() && hangar == Season().currentHangar && !Season().isComplete;
}

int SeasonManager::Steps(HangarId hangar)
{
    return SeasonBalance().GetGameBalance(hangar, 0).startingFloorCount + 1;
}

int SeasonManager::StepsDone(HangarId hangar) const
{
    if (hangar != Season().currentHangar || Season().isComplete) {
        return hangar <= Season().currentHangar ? Steps(hangar) : 0;
    }
    const core::GameInfo* info = GameSession::Current()->Hangar(hangar);
    return info ? info->SeasonCurrentObjective() : 0;
}

bool SeasonManager::IsLastHangar(HangarId hangar)
{
    return !SeasonBalance().GetNextHangar(hangar);
}

void SeasonManager::Join()
{
    if (IsOpen() && !Season().HasJoinedSeason()) {
        saved->current->seasonJoinDate = engine::UtcNow();
        Analytics::SeasonStatusProgress(Season().seasonId, "Start", Season().seasonJoinDate);
    }
}

void SeasonManager::CountRocket()
{
    core::CurrentSeasonEventModel& season = *saved->current;
    ++season.rocketsLaunched;
    season.finishedHangars.push_back(season.currentHangar);
    SendLeadersHome();
    if (const economy::HangarBalance* next = SeasonBalance().GetNextHangar(season.currentHangar)) {
        season.currentHangar = next->hangarId;
    } else {
        season.isComplete = true;
        Analytics::SeasonStatusProgress(season.seasonId, "End", season.seasonJoinDate);
        AskForNext();
    }
}

void SeasonManager::AskForNext()
{
    source(WhichSeason::Next, [self = engine::Ref(this), id = Season().seasonId](const auto& answer) {
        if (self && answer && self->Season().seasonId == id) {
            self->saved->current->OnReceiveNextSeasonInfo(*answer);
            self->OnChange();
        }
    });
}

void SeasonManager::GoOn()
{
    if (!IsOpen() || Season().isComplete) {
        GoHome();
        return;
    }
    CountRocket();
    if (Season().isComplete) {
        GoHome();
    } else {
        GameSession::Current()->ChangeGameContext(Season().currentHangar);
    }
    GameSession::Current()->Save();
    OnChange();
    if (Season().isComplete) {
        OnCompleted();
    }
}

// Prizes

void SeasonManager::StartMission()
{
    const production::Mission* mission = SeasonalMission();
    if (!mission) {
        return;
    }
    Join();
    // Without the first crews nobody earns anything here.
    foundation::Number needed;
    for (const production::BaseWorkArea* area : std::initializer_list<const production::BaseWorkArea*>{
             mission->deliverer.Get(), mission->elevator.Get(), mission->engineers.front().Get()}) {
        needed += area->IsLocked() ? area->UnlockCost() : foundation::Number::Zero;
    }
    if (mission->wallet->Current() < needed) {
        mission->wallet->EarnSilent(needed - mission->wallet->Current(),
                                    economy::CurrencyEarnSource::SeasonEvent);
    }
}

void SeasonManager::PayFloor(production::BaseWorkArea& area)
{
    const production::Mission* mission = SeasonalMission();
    if (!mission || area.Workstation() != core::Workstation::Platform) {
        return;
    }
    core::Get<production::ObjectiveManager>().ForceUpdateProgress(foundation::Number(1));
    PayStep(mission->info->HangarId(), area.FloorNumber());
}

void SeasonManager::PayPayload()
{
    if (const production::Mission* mission = SeasonalMission()) {
        PayStep(mission->info->HangarId(), static_cast<int>(mission->engineers.size()));
    }
}

void SeasonManager::PayStep(HangarId hangar, int step)
{
    const SeasonTrack* track = IsOpen() ? Content().Track(hangar) : nullptr;
    if (!track) {
        engine::Log::Error("[Season] {} has no prizes", hangar.ToString());
        return;
    }
    GivePrizes(PrizesOf(track->freeTier, step, step + 1));
    if (HasPass()) {
        GivePrizes(PrizesOf(track->passTier, step, step + 1));
    }
    Analytics::SeasonHangarProgress(Season().seasonId, hangar, step + 1, HasPass(), Season().seasonJoinDate);
    OnChange();
}

void SeasonManager::UnlockPass()
{
    saved->current->hasSeasonPass = true;
    std::vector<core::GenericRewardModel> missed;
    for (const economy::HangarBalance& hangar : SeasonBalance().GetAllHangarsBalance()) {
        if (const SeasonTrack* track = Content().Track(hangar.hangarId)) {
            std::ranges::copy(PrizesOf(track->passTier, 0, StepsDone(hangar.hangarId)),
                              std::back_inserter(missed));
        }
    }
    OnPassUnlocked();
    GivePrizes(missed);
    Analytics::SeasonPassBought(Season().seasonId, Season().currentHangar, StepsDone(Season().currentHangar));
    OnChange();
}

} // namespace progression
