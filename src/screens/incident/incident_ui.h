#pragma once

#include "economy/currency/currency.h"
#include "engine/scene/component.h"
#include "screens/incident/incident_scene.h"

namespace production {
class Mission;
}

namespace ui {

class WorkAreaUI;

/// Puts the incident of the hangar on screen before the player's eyes: its scene, the button that counts his
/// taps, what it sounds like, and the prize.
class IncidentUI : public engine::Component {
public:
    void Setup(production::Mission& itsMission);

    void OnPresent() override;
    void OnDisable() override;

private:
    void Show();
    void Help();
    void Settle(const economy::Currency& prize);
    void Clear();
    void StartSound() const;
    void StopSound() const;
    void HearFrom(bool nearby) const;

    engine::Ref<production::Mission> mission;
    std::shared_ptr<const boosts::Incident> incident; // while it goes on
    engine::Ref<IncidentScene> scene;
    engine::Ref<WorkAreaUI> button;
    engine::Subscriptions helping;
    engine::RoutineHandle celebration;
};

} // namespace ui
