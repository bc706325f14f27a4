#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "ui/worlds/worlds.h"

namespace production {
class CameraDrag;
}
namespace ui {

class BasePlanet;
class CommandTableTab;
class Galaxy;
class UniverseUI;

/// The map of all places: where the player chooses his hangar and opens the next one. Its scene is made when
/// it is first needed and stays for the session.
class UniverseMap : public engine::Component {
public:
    /// The scene stands: whoever has something to show there puts it up.
    engine::Event<> OnBuild;
    engine::Event<> OnOpen; ///< everything is in its place
    engine::Event<> OnClose;
    engine::Event<> OnCinematicStart;
    engine::Event<> OnCinematicEnd;

    void Open();
    void Close();
    bool IsOpen() const;

    /// Leaves the map for that hangar, if the player owns it.
    void ChangeHangar(core::HangarId hangar);
    /// Buys the hangar and celebrates it. False, and nothing has happened, when it can't be bought.
    bool UnlockHangar(core::HangarId hangar);
    /// Only the celebration of a place that the player owns already.
    engine::RoutineHandle PlayUnlock(core::HangarId hangar);
    bool IsCinematicRunning() const { return cinematic.IsRunning(); }

    ui::Galaxy& Galaxy();
    UniverseUI& Screen();
    production::CameraDrag& Drag();

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Build();
    engine::Routine Arrive();
    engine::Routine PayPlaces();
    void PlaceCamera();
    const BasePlanet* FirstSeen() const;
    void HandleClosed();

    engine::Ref<CommandTableTab> tab;
    engine::Ref<engine::Object> scene;
    engine::Ref<ui::Galaxy> galaxy;
    engine::Ref<UniverseUI> screen;
    engine::Ref<production::CameraDrag> drag;
    engine::RoutineHandle cinematic;
    engine::RoutineHandle arriving;
    engine::RoutineHandle paying;
    BackdropEntry backdrop;
};

} // namespace ui
