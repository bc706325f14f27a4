#include "game/game_session.h"

#include "core/save/game_save_file.h"
#include "core/save/persistence.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "game/hangar_session.h"
#include "production/leaders/hangar_bonuses.h"
#include "production/leaders/leader_manager.h"
#include "production/research/research_center.h"
#include "progression/map/places.h"
#include "progression/seasons/season_manager.h"
#include "services/ads/ad_manager.h"
#include "services/play_statistics.h"
#include "ui/hud/persistent_ui.h"

#include <algorithm>
#include <exception>
#include <utility>

using economy::BalanceOf;

namespace game {

namespace {

constexpr int SecondsBetweenSaves = 300;
constexpr int SecondsBetweenTries = 15; // while the disk refuses it

/// Those of the open season up to the present one: what the last crews earned counts until the next ones
/// work.
bool HasReached(core::HangarId seasonal)
{
    const auto present = economy::Context().seasonHangar();
    return present && seasonal <= *present && BalanceOf(seasonal).GetHangarBalance(seasonal);
}

} // namespace

GameSession::~GameSession() = default;

void GameSession::ChangeGameContext(core::HangarId hangar)
{
    if (!CanTransitionToHangar(hangar)) {
        return;
    }
    if (hangarSession && hangarSession->Info().HangarId() == hangar) {
        Get<ui::PersistentUI>().EnableAll();
        OnSpaceCenterInitialized();
        return;
    }
    core::GameInfo* info = Hangar(hangar);
    if (!info || !BalanceOf(hangar).GetHangarBalance(hangar)) {
        engine::Log::Error("[GameSession] There is nothing to enter at {}", hangar.ToString());
        return;
    }
    core::GameInfo* before = hangarSession ? &hangarSession->Info() : nullptr;
    StampHangar();
    LeaveHangar();
    try {
        EnterHangar(*info);
    } catch (const std::exception& error) {
        engine::Log::Error("[GameSession] {} can't be built: {}", hangar.ToString(), error.what());
        LeaveHangar();
        if (before) {
            EnterHangar(*before);
        }
    }
}

void GameSession::EnterHangar(core::GameInfo& info)
{
    const core::HangarId hangar = info.HangarId();
    if (!hangar.IsSeasonal()) {
        model->currentHangar = hangar;
    }
    hangarSession = std::make_unique<HangarSession>(info);
    activeHangar = hangarSession.get();
    hangarSession->BuildGameScene(*context);
}

void GameSession::LeaveHangar()
{
    if (hangarSession) {
        hangarSession->DestroySpaceCenterContext();
        activeHangar = nullptr;
        hangarSession.reset();
    }
}

bool GameSession::CanTransitionToHangar(core::HangarId hangar) const
{
    return hangar.IsSeasonal() ? Get<progression::SeasonManager>().MayEnter(hangar)
                               : std::ranges::count(model->availableHangars, hangar) > 0;
}

bool GameSession::UnlockHangar(core::HangarId hangar)
{
    if (!progression::CanBuy(hangar)) {
        return false;
    }
    const economy::HangarBalance& place = *progression::Places().GetHangarBalance(hangar);
    Get<economy::Player>().softCurrencyWallet.Spend(place.unlockCost);
    model->availableHangars.push_back(hangar);
    availableRegions.insert(place.regionId);
    RefreshNextHangarToUnlock();
    OnHangarUnlocked(hangar);
    return true;
}

void GameSession::RefreshNextHangarToUnlock()
{
    const core::HangarId next = progression::NextPlace();
    if (next != nextHangarToUnlock) {
        nextHangarToUnlock = next;
        if (next != core::HangarId::Invalid) {
            OnHangarAvailableToBePurchased(next);
        }
    }
}

core::GameInfo* GameSession::Hangar(core::HangarId hangar)
{
    if (const auto known = hangars.find(hangar); known != hangars.end()) {
        return known->second.get();
    }
    if (hangar.IsSeasonal() ? !HasReached(hangar) : !CanTransitionToHangar(hangar)) {
        return nullptr; // asked first, since asking for a hangar's record makes one
    }
    auto& info = hangars[hangar];
    info = std::make_unique<production::Hangar>(core::Persistence::GetHangar(hangar));
    if (const auto leader =
            Get<production::SuperWorkerManager>().GetSuperWorker(info->Model().superWorkerId)) {
        info->SetSuperWorker(leader, leader->Id());
    }
    info->researches = Get<production::ResearchCenter>().MakeFor(*info);
    production::ConnectBonuses(*info, info->researches);
    return info.get();
}

void GameSession::ForgetSeasonHangars()
{
    for (auto known = hangars.begin(); known != hangars.end();) {
        if (known->first.IsSeasonal()) {
            forgotten.push_back(std::move(known->second));
            known = hangars.erase(known);
        } else {
            ++known;
        }
    }
    save->model.TakeSeasonGameInfos();
}

void GameSession::Save(bool forceUpload)
{
    StampHangar();
    core::Persistence::Flush(forceUpload);
}

void GameSession::StampHangar()
{
    if (hangarSession) {
        hangarSession->Stamp();
    }
}

void GameSession::LaunchRockets(int count)
{
    model->totalRocketsLaunched += count;
    Get<services::PlayStatistics>().LaunchRocket(activeHangar ? activeHangar->Info().FloorCount() : 0);
    OnRocketLaunched();
}

engine::Routine GameSession::ClockSessionTime()
{
    for (;;) {
        co_await engine::RealSeconds{1};
        auto& statistics = Get<services::PlayStatistics>();
        statistics.UpdateTotalPlayTime(1);
        statistics.UpdateSessionTime(1);
        const int pause = core::Persistence::HasFailed() ? SecondsBetweenTries : SecondsBetweenSaves;
        if (std::exchange(hasNews, false) || statistics.Model().sessionTimePlayed % pause == 0) {
            Save();
        }
    }
}

void GameSession::Terminate()
{
    LeaveHangar();
    core::Get<services::AdManager>().UpdateLocalAnalyticsInstance(nullptr);
    context->DestroyNow();
    hangars.clear();
    forgotten.clear();
    while (!managers.empty()) {
        managers.pop_back();
    }
    economy::Context() = economy::GameContext(); // what it asked is gone
    economy::DropSeason();
}

} // namespace game
