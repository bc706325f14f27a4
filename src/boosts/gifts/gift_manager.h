#pragma once

#include "boosts/actors/actor_visits.h"
#include "boosts/gifts/gift.h"
#include "core/save/boost_models.h"
#include "engine/base/lock.h"

#include <functional>

namespace boosts {

/// Sends the crane over the hangar and the saucer over the map. Whoever takes gifts gets better ones.
class GiftManager : public ActorVisits {
public:
    /// Where the saucer floats: a point over one of the map's worlds, none while the map is closed.
    std::function<engine::Object*()> ufoPlace = [] { return nullptr; };
    /// Nobody comes while somebody holds one.
    engine::LockSet locks;

    void OnCreate() override;

    /// What the player finds at this moment.
    Gift Draw() const;
    void Give(const Gift& gift);

protected:
    bool IsWelcome() const override;
    Actor* Send() override;
    double VisitSeconds() const override;
    double PauseSeconds(bool claimed) const override;

private:
    bool IsNextFree() const;
    void Refuse();
    void CountStreak(core::RandomRewardAction action);

    core::RandomRewardsModel* model = nullptr;
};

} // namespace boosts
