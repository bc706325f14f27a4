#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/lock.h"
#include "engine/ui/anchors.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch.h"
#include "screens/universe_map/hangar_card.h"
#include "ui/feedback/confetti.h"
#include "ui/framework/closeable.h"

#include <map>

namespace ui {

class UniverseMap;

/// What floats over the map: a card at every planet, and the bars of a film while a new place opens.
class UniverseUI : public CloseableUI, public engine::input::TouchHandler {
public:
    void Setup(UniverseMap& itsMap);

    /// The card of a hangar, made when it is first needed; none for a place that isn't on the map.
    HangarCard* GetCard(core::HangarId hangar);
    /// Cards of other kinds live there too.
    engine::Object& Cards() const { return *cards; }

    /// For as long as the lock lives.
    engine::Lock HideCards() { return cardsHidden.Hold(); }

    /// Takes the HUD and the cards away and brings the bars in, or the other way round.
    engine::Routine SetCinematicMode(bool active);
    /// At once, for a film that was cut short.
    void EndCinematic();
    /// Large, between the bars, for so long.
    void ShowTitle(const std::string& text, double delay, double seconds);
    /// Behind the bars.
    void ShowConfetti() { confetti->Play(); }
    bool IsCinematicActive() const { return static_cast<bool>(hud); }

    bool CanClose() const override { return !IsCinematicActive() && CloseableUI::CanClose(); }

    void Bind(engine::ui::Parts& parts);
    void OnStart() override;
    void OnPresent() override;
    /// The cards don't keep a finger from moving the map.
    bool WantsDrag(const engine::input::Touch&) const override { return !IsCinematicActive(); }
    void OnBeginDrag(engine::input::Touch& touch) override;

private:
    engine::Routine PrepareScrolling();

    engine::Ref<UniverseMap> map;
    engine::Ref<engine::Object> cards;
    engine::Ref<engine::ui::WorldSpaceAnchor> unknown; // the card of what lies beyond all places
    engine::Ref<engine::Object> upperBar;
    engine::Ref<engine::Object> lowerBar;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<Confetti> confetti;
    engine::RoutineHandle naming;
    std::map<core::HangarId, engine::Ref<HangarCard>> byHangar;
    engine::LockSet cardsHidden;
    engine::Lock cinematicCards;
    engine::Lock hud;
};

} // namespace ui
