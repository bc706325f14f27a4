#pragma once

#include "core/by_type.h"
#include "core/types/hangar_id.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"

#include <memory>
#include <set>

namespace engine {
class Object;
}

namespace core {

class GameInfo;
struct GameSaveFile;
struct GameSessionModel;

/// The process-wide side of the game: made once, kept through reloads.
class ApplicationSession : public ByType {
public:
    static ApplicationSession* Current();

    /// Starts the game anew from the save in memory, as after a change of language.
    virtual void Reload() = 0;
    /// Starts the game anew from another save; without one from the very beginning. From any thread.
    virtual void ReloadWithNewSave(std::shared_ptr<GameSaveFile> save) = 0;

    /// The old game is about to be taken down.
    engine::Event<> OnReload;
    /// The game leaves the screen (true) or comes back to it (false).
    engine::Event<bool> OnPause;

protected:
    ApplicationSession();
    virtual ~ApplicationSession();
};

/// The hangar on screen. A new one is made for every visit.
class HangarSession : public ByType {
public:
    static HangarSession* Current();

    GameInfo& Info() const { return *info; }
    /// Everything the hangar shows lives below it, and its routines end with it.
    engine::Object& Context() const { return *context; }

    /// With the leader's new owner in place.
    engine::Event<> OnSuperWorkerChanged;

protected:
    HangarSession() = default;
    ~HangarSession() = default;

    GameInfo* info = nullptr;
    engine::Object* context = nullptr;
};

/// The game in progress, from the loaded save on until a reload or the end.
class GameSession : public ByType {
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
    /// Writes the save; the hangar on screen is stamped with the time.
    virtual void Save(bool forceUpload = false) = 0;
    const std::set<int>& AvailableRegions() const { return availableRegions; }
    /// The farthest of them; 0 without any.
    int CurrentRegion() const { return availableRegions.empty() ? 0 : *availableRegions.rbegin(); }
    /// The farthest hangar that the player owns, else the first one.
    HangarId HighestHangar() const;
    virtual void LaunchRockets(int count) = 0;
    /// The season is over: its hangars are forgotten, and the next one's begin anew.
    virtual void ForgetSeasonHangars() {}
    /// The run-time state of a hangar, or none for one that the player doesn't own.
    virtual GameInfo* Hangar(HangarId hangar) = 0;

    engine::Event<> OnGameSessionInitialized;
    /// A hangar's scene has been built.
    engine::Event<> OnSpaceCenterInitialized;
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
