#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "progression/map/places.h"
#include "progression/seasons/season_content.h"
#include "progression/seasons/season_schedule.h"

#include <memory>
#include <string>

namespace production {
class BaseWorkArea;
}

namespace progression {

/// How far the player is in a season, as he is compared with his friends.
struct SeasonStanding {
    std::string seasonId; ///< empty when there has been none
    std::string nameTerm; ///< empty until the player has seen the season open
    int workAreaLevels = 0;
};

/// The season: for three weeks a chain of hangars with money of their own and two tracks of prizes. Nothing
/// of one season reaches the next.
///
/// A season that is over is only closed, with all that the player has in it: it opens again if the schedule
/// names it again, as after a clock that was wrong. Only a few others later it is given up.
class SeasonManager : public engine::Component {
public:
    /// Who knows the schedule.
    SeasonSource source = ShippedSeasons();

    /// From when the game can change hangars.
    void Begin(core::SeasonEventModel& record);
    /// Asks who knows the schedule, now and whenever it is due.
    void FollowSchedule();

    /// One without an id stands for none.
    const core::CurrentSeasonEventModel& Season() const { return *saved->current; }
    const std::vector<core::HistorySeasonEventModel>& History() const { return saved->history; }
    /// In the season that runs, else in the last one.
    SeasonStanding Standing() const;
    /// It runs, and this player may take part.
    bool IsOpen() const { return content != nullptr; }
    /// Of the open season.
    const SeasonContent& Content() const { return *content; }
    /// When the next one does, while none is open.
    engine::DateTime OpensAt() const;
    /// Of its place on the map.
    HangarState State() const;
    /// Only the season's present hangar, and none after the last.
    bool MayEnter(core::HangarId hangar) const;

    // A hangar's steps are its floors and the payload.
    static int Steps(core::HangarId hangar);
    int StepsDone(core::HangarId hangar) const;
    /// It is one of the season's, and the last.
    static bool IsLastHangar(core::HangarId hangar);

    /// When the player enters a hangar of the season; counts once.
    void Join();
    /// Once the rocket of the present hangar has been seen off: on to the next one, or home.
    void GoOn();

    bool HasPass() const { return Season().hasSeasonPass; }
    bool CanUnlockPass() const { return IsOpen() && !HasPass(); }
    /// Pays at once what the pass would have brought so far.
    void UnlockPass();

    engine::Event<> OnChange; ///< of the season, of what it is made of or how far it is
    engine::Event<> OnPassUnlocked;
    engine::Event<> OnCompleted; ///< the player is back home
    /// With its name, and whether the player was in one of its hangars. He is back home by now.
    engine::Event<const std::string&, bool> OnEnded;

private:
    void Take(const core::SeasonEventInfo& info);
    void ChangeTo(const core::SeasonEventInfo& info);
    bool WasGivenUp(const core::SeasonEventInfo& info) const;
    void Leave();
    void BringBack(core::ClosedSeasonModel closed);
    void Open();
    void CountFlownRocket();
    void CountRocket();
    void AskForNext();

    void StartMission();
    void PayFloor(production::BaseWorkArea& area);
    void PayPayload();
    void PayStep(core::HangarId hangar, int step);

    core::SeasonEventModel* saved = nullptr;
    std::unique_ptr<SeasonContent> content;
    engine::RoutineHandle following;
};

} // namespace progression
