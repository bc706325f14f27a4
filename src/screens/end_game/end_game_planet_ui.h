#pragma once

#include "core/types/hangar_id.h"
#include "engine/scene/component.h"
#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

#include <string>

namespace ui {

/// The next place that launches open, and how many are still missing.
class EndGamePlanetUI : public engine::Component {
public:
    /// The count includes the launch just made.
    void Setup(int rocketsLaunched);
    engine::Routine AnimateShow();
    engine::Routine AnimateProgress();

    void Bind(engine::ui::Parts& parts);

private:
    void ShowMissing(int rockets);

    engine::Ref<engine::ui::Picture> world;
    engine::Ref<engine::ui::Text> nameText;
    engine::Ref<engine::ui::Bar> launches;
    engine::Ref<engine::ui::Text> launchesText;
    engine::Ref<engine::Object> comingSoon;

    std::string name;
    bool hasNext = false;
    int launched = 0;
    int toUnlock = 0;
    int toUnlockPrevious = 0;
};

} // namespace ui
