#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/text_field.h"
#include "ui/framework/closeable.h"

namespace ui {

/// Says whether the progress is safe, and takes it along to another device: this one shows a word, the other
/// one takes it.
class CloudSaveUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    void ShowState();
    engine::Routine ShowWord();
    engine::Routine TakeWord();

    engine::Ref<engine::ui::Text> state;
    engine::Ref<engine::ui::Button> showButton;
    engine::Ref<engine::Object> shown;
    engine::Ref<engine::ui::Text> word;
    engine::Ref<engine::ui::TextField> typed;
    engine::Ref<engine::ui::Button> takeButton;
    engine::Ref<engine::ui::Text> problem;
};

} // namespace ui
