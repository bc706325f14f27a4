#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace ui {

/// A row of a list that fills up until its button can be used: missions, resources, skills.
class ProgressableElementUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override { SetupActionButton(); }

    void Setup(float current, float max);

protected:
    virtual void SetupActionButton() = 0;
    virtual void SetupComplete() = 0;
    virtual void SetupInProgress() = 0;
    /// "3/10" on a bar that is as full.
    virtual void SetupFillBar(float current, float max);

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> titleText;
    engine::Ref<engine::ui::Text> descriptionText;
    engine::Ref<engine::ui::Button> actionButton;
    engine::Ref<engine::ui::Bar> fillBar;
    engine::Ref<engine::ui::Text> progressText;
};

} // namespace ui
