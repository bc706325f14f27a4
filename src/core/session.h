#pragma once

#include "core/hangar_id.h"
#include "engine/event/event.h"
#include "engine/routine/routine.h"

#include <memory>
#include <set>

// How the game's subjects reach each other while the game runs. This header only names things, so that a
// change to one manager doesn't rebuild the others: include the manager's own header where you use it. A
// manager is absent until the session has made it; each has one line here and one in the session's list of
// what it makes.

namespace engine {
class Object;
}

namespace production {
class CollectionCenter;
class HangarCameraManager;
class HangarModifiersManager;
class SuperWorkerManager;
} // namespace production

namespace boosts {
class IdleRewardManager;
class IncomeBoostManager;
} // namespace boosts

namespace economy {
class Player;
}

namespace monetization {
class AdManager;
}

namespace progression {
class ArtifactObjectiveManager;
class ObjectiveManager;
} // namespace progression

namespace services {
class PlayStatistics;
}

namespace foundation {
class ConnectionVerifier;
class GameSettings;
} // namespace foundation

namespace ui {
class AudioManager;
class PersistentUI;
class RocketUI;
} // namespace ui

namespace game {
class HangarManager;
}

namespace core {

class GameInfo;
struct GameSaveFile;
struct GameSessionModel;

/// The process-wide side of the game: made once, kept through reloads.
class ApplicationSession {
public:
    static ApplicationSession* Current();

    /// Starts the game anew from the save in memory, as after a change of language.
    virtual void Reload() = 0;
    /// Starts the game anew from another save; without one from the very beginning. From any thread.
    virtual void ReloadWithNewSave(std::shared_ptr<GameSaveFile> save) = 0;

    foundation::GameSettings* settings = nullptr;
    monetization::AdManager* adManager = nullptr;
    /// None where nothing needs a connection.
    foundation::ConnectionVerifier* connectionVerifier = nullptr;

    /// The old game is about to be taken down.
    engine::Event<> OnReload;
    /// The game leaves the screen (true) or comes back to it (false).
    engine::Event<bool> OnPause;

protected:
    ApplicationSession();
    virtual ~ApplicationSession();
};

/// The hangar on screen. A new one is made for every visit.
class HangarSession {
public:
    static HangarSession* Current();

    GameInfo& Info() const { return *info; }
    /// Everything the hangar shows lives below it, and its routines end with it.
    engine::Object& Context() const { return *context; }

    production::HangarCameraManager* cameraManager = nullptr;
    game::HangarManager* hangarManager = nullptr;
    /// Of the mission in progress.
    progression::ObjectiveManager* objectives = nullptr;
    ui::RocketUI* rocketUI = nullptr;

    /// With the leader's new owner in place.
    engine::Event<> OnSuperWorkerChanged;

protected:
    HangarSession() = default;
    ~HangarSession() = default;

    GameInfo* info = nullptr;
    engine::Object* context = nullptr;
};

/// The game in progress, from the loaded save on until a reload or the end.
class GameSession {
public:
    static GameSession* Current();

    GameSessionModel& Model() const { return *model; }
    /// Holds every manager that is an object; lives as long as the session.
    engine::Object& Context() const { return *context; }
    HangarSession* ActiveHangar() const { return activeHangar; }

    /// Puts another hangar on screen, if the player owns it or it is a seasonal one.
    virtual void ChangeGameContext(HangarId hangar) = 0;
    /// Buys a hangar. False when it can't be bought.
    virtual bool UnlockHangar(HangarId hangar) = 0;
    virtual HangarId NextHangarToUnlock() const = 0;
    /// Writes the save; the hangar on screen is stamped with the time, unless it still owes an idle reward.
    virtual void Save(bool forceUpload = false) = 0;
    /// Only stamps the hangar; the next save writes it.
    virtual void SaveHangar(GameInfo*, [[maybe_unused]] bool updateLastGameTime) {}
    const std::set<int>& AvailableRegions() const { return availableRegions; }
    /// The farthest of them; 0 without any.
    int CurrentRegion() const { return availableRegions.empty() ? 0 : *availableRegions.rbegin(); }
    /// The farthest hangar that the player owns, else the first one.
    HangarId HighestHangar() const;
    virtual void LaunchRockets(int count) = 0;
    /// The run-time state of a hangar, or none for one that the player doesn't own.
    virtual GameInfo* Hangar(HangarId hangar) = 0;

    services::PlayStatistics* playStatistics = nullptr;
    economy::Player* player = nullptr;
    production::SuperWorkerManager* superWorkerManager = nullptr;
    production::HangarModifiersManager* globalHangarModifiers = nullptr;
    boosts::IncomeBoostManager* incomeBoostManager = nullptr;
    boosts::IdleRewardManager* idleRewardManager = nullptr;
    progression::ArtifactObjectiveManager* artifactObjectiveManager = nullptr;
    ui::AudioManager* audioManager = nullptr;
    ui::PersistentUI* persistentUI = nullptr;
    production::CollectionCenter* collectionCenter = nullptr;

    engine::Event<> OnGameSessionInitialized;
    /// A hangar's scene has been built.
    engine::Event<> OnSpaceCenterInitialized;
    engine::Event<> OnMissionStart;
    engine::Event<> OnRocketLaunched;
    engine::Event<HangarId> OnHangarUnlocked;
    engine::Event<HangarId> OnHangarAvailableToBePurchased;

protected:
    GameSession();
    virtual ~GameSession();

    GameSessionModel* model = nullptr;
    engine::Object* context = nullptr;
    HangarSession* activeHangar = nullptr;
    std::set<int> availableRegions;
};

} // namespace core
