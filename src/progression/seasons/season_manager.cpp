/*
 * Runs the player's way through a season: it follows the schedule, opens, closes and reopens
 * seasons, moves him from hangar to hangar and pays the prizes of both tracks. Begin() must come
 * first, since it sets the saved record that nearly everything here reads. Schedule news goes
 * through Take(), which may call ChangeTo() or Leave() and then tries Open(). The saved record
 * tells what season it is; content exists only while it is open. Events of missions lead to Join()
 * and PayStep(), and GoOn() counts a rocket and moves on.
 */
#include "progression/seasons/season_manager.h"

#include "core/game_info.h"
#include "core/save/game_save_model.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_of.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"
#include "foundation/text/localization.h"
#include "foundation/version/application_version.h"
#include "production/crews/base_work_area.h"
#include "production/leaders/leader.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "progression/analytics.h"
#include "progression/seasons/season_prizes.h"

#include <algorithm>
#include <utility>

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

/// Who works in the season's present hangar, also while that is closed; empty when nobody does.
std::string SeasonalLeader()
{
    const auto& leaders = core::Get<production::SuperWorkerManager>().AllSuperWorkers();
    const auto found = std::ranges::find_if(
        leaders, [](const auto& leader) { return leader.second->CurrentHangar().IsSeasonal(); });
    return found != leaders.end() ? found->first : "";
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
    // These ask for content each time they are called, so they follow a season that opens or
    // closes later and give nothing in between.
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
    if (Season().IsNone()) {
        SendLeadersHome();
    }
}

void SeasonManager::FollowSchedule()
{
    // Stopping the old routine first keeps two from asking side by side, as each return from a
    // pause starts this anew.
    following.Stop();
    following =
        Start(FollowSeasons([this](WhichSeason which, const SeasonAnswer& answer) { source(which, answer); },
                            [self = engine::Ref(this)](const core::SeasonEventInfo& season) {
                                if (self) {
                                    self->Take(season);
                                }
                            }));
}

void SeasonManager::Take(const core::SeasonEventInfo& info)
{
    if (info.seasonId.empty()) {
        if (!info.active) {
            Leave();
        }
        return;
    }
    if (!Season().Is(info)) {
        if (WasGivenUp(info)) {
            if (!IsOpen()) {
                AskForNext();
            }
            return;
        }
        ChangeTo(info);
    }
    saved->current->Update(info);
    Open();
    OnChange();
}

void SeasonManager::ChangeTo(const core::SeasonEventInfo& info)
{
    // Taken out before Leave(), which may itself put the present season among the closed ones.
    auto closed = saved->TakeClosed(info);
    Leave();
    if (closed) {
        BringBack(std::move(*closed));
    } else {
        saved->current = std::make_shared<core::CurrentSeasonEventModel>(info);
    }
    // A season brought back is no longer over: its entry goes, and the next Leave() writes a fresh
    // one.
    std::erase_if(saved->history, [this](const auto& over) {
        return over.seasonId == Season().seasonId && over.seasonJoinDate == Season().seasonJoinDate;
    });
    GameSession::Current()->Save();
}

// Nobody is paid for a season twice, however he sets his clock.
bool SeasonManager::WasGivenUp(const core::SeasonEventInfo& info) const
{
    // A closed season can still come back, so it doesn't count. Otherwise the join date decides: a
    // player who joined on day 12 is refused a season with that id starting on day 10, while a
    // rerun starting on day 40 is new to him.
    return !saved->FindClosed(info) &&
           std::ranges::any_of(saved->history, [&](const core::HistorySeasonEventModel& over) {
               return over.seasonId == info.seasonId && info.startTimeUtc <= over.seasonJoinDate;
           });
}

// Ends the present season in a fixed order: what is to be kept is read before it is reset. The
// rocket is counted while content is still there, the leader is noted before he is sent home, and
// the history and the closed season get the coins before the wallet is emptied. Listeners hear of
// it last, when Season() is none already.
void SeasonManager::Leave()
{
    if (Season().IsNone()) {
        return;
    }
    const std::string name = foundation::Translate(Season().seasonNameLocalizationTag);
    const core::HangarSession* here = core::HangarSession::Current();
    const bool wasThere = here && here->Info().HangarId().IsSeasonal();
    if (content) {
        CountFlownRocket();
    }
    std::string leader = SeasonalLeader();
    if (wasThere) {
        GoHome();
    }
    SendLeadersHome();
    economy::NumberWallet& wallet = economy::Player::Current().seasonSoftCurrencyWallet;
    if (Season().startTimeUtc <= engine::UtcNow() || Season().HasJoinedSeason()) {
        saved->history.emplace_back(Season(), wallet.Current(), wallet.TotalEarned());
    }
    if (Season().IsWorthKeeping()) {
        saved->Close({.season = saved->current,
                      .coins = core::Persistence::GetPlayer().seasonSoftCurrency,
                      .hangars = core::Persistence::GetModel().TakeSeasonGameInfos(),
                      .leader = std::move(leader)});
    }
    wallet.ResetWallet();
    // A new object, not a cleared one, because the closed season may still hold the old.
    saved->current = std::make_shared<core::CurrentSeasonEventModel>();
    content = nullptr;
    economy::DropSeason();
    GameSession::Current()->ForgetSeasonHangars();
    OnChange();
    OnEnded(name, wasThere);
}

// Undoes what Leave() put away. Coins and hangars return before Open(), which may count a rocket
// of the present hangar and so move on; the leader comes after it, because only then is the
// present hangar settled.
void SeasonManager::BringBack(core::ClosedSeasonModel closed)
{
    saved->current = std::move(closed.season);
    core::Persistence::GetPlayer().seasonSoftCurrency = closed.coins;
    economy::Player::Current().seasonSoftCurrencyWallet.OnChange(closed.coins.current);
    for (const auto& hangar : closed.hangars) {
        core::Persistence::GetModel().ReplaceGameInfo(hangar);
    }
    Open();
    auto& leaders = core::Get<production::SuperWorkerManager>();
    const auto leader = leaders.GetSuperWorker(closed.leader);
    // A leader who has found another hangar meanwhile stays there, and nobody is sent to a season
    // that didn't open.
    if (IsOpen() && leader && !leader->IsDefault() && leader->CurrentHangar() == HangarId::Invalid) {
        leaders.ChangeHangar(closed.leader, Season().currentHangar);
    }
}

// A rocket counts when the next mission begins. This one has flown, but the game or the season ended before.
void SeasonManager::CountFlownRocket()
{
    const core::GameInfo* present = GameSession::Current()->Hangar(Season().currentHangar);
    // The same rocket isn't counted twice: CountRocket() moves currentHangar on or, after the last
    // one, sets isComplete.
    if (present && Season().HasJoinedSeason() && !Season().isComplete &&
        present->CurrentObjective()->state == core::ObjectiveStateEnum::MissionEndObjectiveState) {
        CountRocket();
    }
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
        // Set before SeasonBalance() is called, because seasonAssets finds the season's tables
        // through it. A failure in either undoes it, and the season stays closed until the next
        // try.
        content = std::make_unique<SeasonContent>(season.bundleId);
        SeasonBalance(); // whole, or not at all
    } catch (const std::exception& error) {
        engine::Log::Error("[Season] {} stays closed: {}", season.seasonId, error.what());
        content = nullptr;
        return;
    }
    // No hangar yet means that this season opens for the first time; a season brought back keeps
    // its hangar and its progress.
    if (season.currentHangar == HangarId::Invalid) {
        season.seasonNameLocalizationTag = SeasonBalance().SeasonLocalizationTag();
        season.currentHangar = SeasonBalance().FirstHangar();
        GameSession::Current()->ForgetSeasonHangars();
    } else if (!SeasonBalance().GetHangarBalance(season.currentHangar)) {
        engine::Log::Warning("[Season] {} isn't one of its hangars; the player goes on in the first",
                             season.currentHangar.ToString());
        season.currentHangar = SeasonBalance().FirstHangar();
    }
    CountFlownRocket();
    if (season.isComplete && season.nextSeasonStartTimeUtc == DateTime::MinValue) {
        AskForNext();
    }
    OnChange();
}

DateTime SeasonManager::OpensAt() const
{
    const DateTime now = engine::UtcNow();
    const DateTime start = Season().startTimeUtc;
    const DateTime next = Season().nextSeasonStartTimeUtc;
    // The next season's start counts only if it lies ahead and the present one has begun or starts
    // later than that. At day 10, with start 5 and next 20, it is 20; with start 15 and next 20,
    // it is 15; with next 8, already past, it is the start.
    return now < next && (start <= now || next < start) ? next : start;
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
        // Relies on ids being ordered like the chain: in the second hangar of three, the first has
        // all its steps and the third none. Once the season is complete, the last hangar has all
        // of its steps as well.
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
        economy::Player::Current().seasonSoftCurrencyWallet.ResetWallet(); // somebody may have paid late
        saved->current->seasonJoinDate = engine::UtcNow();
        Analytics::SeasonStatusProgress(Season().seasonId, "Start", Season().seasonJoinDate);
    }
}

// Ends the present hangar, for GoOn() and CountFlownRocket() alike. It neither saves nor changes
// the scene; GoOn() does both afterwards. After the last hangar currentHangar stays, and
// isComplete tells that it is done.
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
        // The answer may come late. It is dropped if the manager is gone, if it is empty, or if
        // another season has begun since the question.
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
    // Join() resets the season's wallet, so it has to come before the money for the first crews.
    Join();
    const foundation::Number firstCrews = production::BaseWorkArea::SeasonalUnlockCost * 3;
    // Only a hangar not yet visited has its wallet filled up, to three unlock costs: at a cost of
    // 10 and with 4 in hand, 26 are given.
    if (!mission->info->HasVisitedHangar() && mission->wallet->Current() < firstCrews) {
        mission->wallet->EarnSilent(firstCrews - mission->wallet->Current(),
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
        // The payload's prize stands after those of the floors: with five engineers it is index 5,
        // the sixth entry.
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
    // Takes just the one prize at this index; a step beyond the end of the track gives an empty
    // list and pays nothing. Step 2 pays the third prize and is reported as 3.
    GivePrizes(PrizesOf(track->freeTier, step, step + 1));
    if (HasPass()) {
        GivePrizes(PrizesOf(track->passTier, step, step + 1));
    }
    Analytics::SeasonHangarProgress(Season().seasonId, hangar, step + 1, HasPass(), Season().seasonJoinDate);
    OnChange();
}

void SeasonManager::UnlockPass()
{
    // From here on PayStep() pays the pass track itself, so only the steps already done are made
    // up for below: after two steps in the first hangar, its prizes 0 and 1.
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
