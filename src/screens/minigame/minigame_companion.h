#pragma once

#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/minigame/minigame_texts.h"
#include "ui/effects/puppet.h"

#include <optional>

namespace ui {

/// Orrin in mission control: he announces each mishap of the flight, and has something to say about how it
/// went.
class MinigameCompanion : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);

    /// Speaks from the middle of the area, until he speaks again. With a result he comments on the last
    /// mishap.
    void Show(LaunchPhase phase, engine::Object& area, std::optional<bool> positive = {});

private:
    std::string ChooseTerm(LaunchPhase phase, std::optional<bool> positive);
    void NextMishap();

    std::vector<MinigameCompanionText> mishaps; ///< not yet used in this flight
    MinigameCompanionText mishap;
    engine::Ref<engine::ui::Rect> bubble;
    engine::Ref<engine::ui::Text> speech;
    engine::Ref<Puppet> character;
    engine::Ref<engine::ui::Box> background;
};

} // namespace ui
