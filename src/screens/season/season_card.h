#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/widgets/timer_text.h"

namespace ui {

class SeasonPlanet;
class UniverseMap;

/// Hangs at the season's station: what opens it, or how far the player is there.
class SeasonCard : public engine::Component {
public:
    /// Puts the station on the map, and the card beside it.
    static void PlaceOn(UniverseMap& map);

    void Bind(engine::ui::Parts& parts);
    void OnEnable() override;

private:
    void Setup(UniverseMap& map, SeasonPlanet& itsPlanet);
    void Evaluate();
    void HandleClick();

    engine::Ref<SeasonPlanet> planet;
    engine::Ref<engine::Object> waiting;
    engine::Ref<engine::ui::Text> launches;
    engine::Ref<engine::ui::Button> closed;
    engine::Ref<TimerText> opensIn;
    engine::Ref<engine::ui::Button> open;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> progress;
    engine::Ref<TimerText> endsIn;
};

} // namespace ui
