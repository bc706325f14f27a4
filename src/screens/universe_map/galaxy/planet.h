#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/lock.h"
#include "production/view/world_clickable.h"
#include "progression/map/places.h"
#include "screens/universe_map/galaxy/map_model.h"

namespace ui {

/// A world of the map. It follows the state of its place; the guide may show it otherwise for a while.
class BasePlanet : public production::WorldClickable {
public:
    core::HangarId hangar = core::HangarId::Invalid;
    /// After each evaluation, also when the state is still the same.
    engine::Event<> OnStateChange;
    /// Taps do nothing while somebody holds one.
    engine::LockSet locks;

    progression::HangarState State() const { return state; }
    void EvaluateState() { ForceState(Evaluate()); }
    void ForceState(progression::HangarState to);

    bool IsInView() const { return inView; }
    void SetInView(bool to);

    /// Where its card hangs, and where a visiting saucer floats.
    engine::Object& CardPivot() const { return *card; }
    engine::Object& UfoPivot() const { return *ufo; }

    void OnAttach() override;
    void OnTap(engine::input::Touch& touch) override;

protected:
    virtual progression::HangarState Evaluate() const = 0;
    virtual void Show(progression::HangarState state) = 0;
    virtual void ShowInView(bool isInView) = 0;

private:
    progression::HangarState state = progression::HangarState::Hidden;
    bool inView = false;
    engine::Ref<engine::Object> card;
    engine::Ref<engine::Object> ufo;
};

/// The world of a hangar of the main game.
class Planet final : public BasePlanet {
public:
    explicit Planet(core::HangarId itsHangar) { hangar = itsHangar; }

    /// Reads its model, so that it can come into view at once.
    void Prepare() const;
    /// Wakes up in front of the player, and is new then.
    engine::Routine Unlock();

    void OnAttach() override;

protected:
    progression::HangarState Evaluate() const override { return progression::StateOf(hangar); }
    void Show(progression::HangarState state) override;
    void ShowInView(bool isInView) override { world->SetInView(isInView); }

private:
    engine::Ref<MapModel> world;
};

} // namespace ui
