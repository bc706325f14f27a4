#pragma once

#include "core/session.h"
#include "engine/scene/object.h"
#include "foundation/routine/coroutine_runner.h"
#include "production/mission/hangar.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace game {

class HangarSession;

/// Makes every manager in its fixed order, since later ones read earlier ones, and puts the hangars on
/// screen.
class GameSession final : public core::GameSession {
public:
    GameSession();
    ~GameSession() override;

    /// Builds everything from the save and enters the hangar that the player was last in. A call does the
    /// next piece and says whether there is more.
    bool BuildNext();
    /// The next pieces put together what the player sees first.
    bool NeedsScene() const { return needsScene; }
    /// The next piece is the last one, with which the player enters.
    bool IsBuilt() const { return pieces.size() == 1; }
    void Terminate();

    void ChangeGameContext(core::HangarId hangar) override;
    bool UnlockHangar(core::HangarId hangar) override;
    core::HangarId NextHangarToUnlock() const override { return nextHangarToUnlock; }
    void Save(bool forceUpload = false) override;
    /// The player is in his hangar until now; the next save writes it.
    void StampHangar();
    void LaunchRockets(int count) override;
    void ForgetSeasonHangars() override;
    core::GameInfo* Hangar(core::HangarId hangar) override;

private:
    // The pieces, in their order: game_session_start.cpp
    void LoadModels();
    void MakeProduction();
    void MakeBoosts();
    void MakeShop();
    void MakeProgression();
    void MakeManagers();
    void MakeScreens();
    void WakeHud();
    void EnterLastHangar();
    void CompleteInitialization();
    void ReadMap();
    void EnterStartingPlace();

    void MakeMap();
    bool StartsOnMap() const;

    bool CanTransitionToHangar(core::HangarId hangar) const;
    void EnterHangar(core::GameInfo& info);
    void LeaveHangar();
    void RefreshNextHangarToUnlock();
    void MendRocketCount();
    void SaveMilestones();
    void CalculateAvailableRegions();
    engine::Routine ClockSessionTime();

    /// Makes a manager that is found by its type until the session ends. They go in the reverse order.
    template <typename T, typename... Args>
    T& Make(Args&&... args)
    {
        const std::shared_ptr<T> made(new T(std::forward<Args>(args)...), [this](T* manager) {
            TakeAway<T>();
            delete manager;
        });
        managers.push_back(made);
        Put(made.get());
        return *made;
    }
    /// Makes a manager that is an object of its own below the session's.
    template <typename T>
    T& MakeObject(const std::string& name)
    {
        T& made = engine::Object::Create(name, context).Add<T>();
        Put(&made);
        return made;
    }

    std::deque<std::function<void()>> pieces; // that are still to be built
    bool needsScene = false;
    std::shared_ptr<core::GameSaveFile> save; // the managers keep references into it
    std::vector<std::shared_ptr<void>> managers;
    engine::Subscriptions reporting;
    engine::Subscriptions reminding;
    engine::Subscriptions backups;
    engine::Subscriptions milestones;
    bool hasNews = false; // worth a save within a second
    std::map<core::HangarId, std::unique_ptr<production::Hangar>> hangars;
    std::vector<std::unique_ptr<production::Hangar>> forgotten; // what was just left still looks at its own
    std::unique_ptr<HangarSession> hangarSession;
    core::HangarId nextHangarToUnlock = core::HangarId::Invalid;
};

} // namespace game
