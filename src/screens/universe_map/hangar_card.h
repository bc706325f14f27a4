#pragma once

#include "core/game_info.h"
#include "economy/balance/game_balance.h"
#include "engine/base/lock.h"
#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "screens/universe_map/galaxy/planet.h"

namespace ui {

class UniverseMap;

/// Hangs at a planet of the map: what the next place costs, and what the player's hangars are doing.
class HangarCard : public engine::Component {
public:
    void Setup(UniverseMap& itsMap, Planet& itsPlanet);
    /// None before it has been set up.
    core::HangarId Hangar() const { return planet ? planet->hangar : core::HangarId::Invalid; }

    /// It isn't shown while somebody holds one.
    engine::LockSet hidden;
    /// Out of view it costs nothing.
    void SetInView(bool to);
    /// What opens the place, or leads to it.
    engine::ui::Button& MainButton() const;

    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;
    void OnPresent() override;

private:
    progression::HangarState State() const;
    engine::Routine BounceIn();
    void Evaluate();
    void ShowUnlocked(const core::GameInfo& info);
    engine::Routine FollowHangar(core::GameInfo& info);
    void ShowProgress(const core::GameInfo& info);

    engine::Ref<UniverseMap> map;
    engine::Ref<Planet> planet;
    const economy::HangarBalance* place = nullptr;
    engine::RoutineHandle following;

    // Its looks, one at a time
    engine::Ref<engine::Object> waiting;
    engine::Ref<engine::Object> forSale;
    engine::Ref<engine::Object> isNew;
    engine::Ref<engine::Object> unlocked;

    engine::Ref<engine::ui::Text> launches;
    engine::Ref<engine::ui::Button> buy;
    engine::Ref<engine::ui::Button> enter;
    engine::Ref<engine::ui::Button> open;
    engine::Ref<engine::Object> leader;
    engine::Ref<engine::ui::Picture> portrait;
    engine::Ref<engine::ui::Text> income;
    engine::Ref<engine::Object> whileAway;
    engine::Ref<engine::ui::Text> awayIncome;
    engine::Ref<engine::ui::Bar> rocket;
    engine::Ref<engine::ui::Text> rocketText;
    engine::Ref<engine::Object> warning;
};

} // namespace ui
