#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/text_field.h"
#include "services/cloud/backend.h"
#include "ui/framework/closeable.h"

#include <functional>

namespace ui {

/// Says when the progress was last kept in the cloud, and takes it along to another device: this one shows a
/// code, the other one takes it. Here the player also leaves the cloud, and comes back.
class CloudSaveUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    void ShowState();
    engine::Routine ShowWord();
    void AskToChange(const char* question,
                     std::function<engine::Routine(services::Backend::Outcome&)> change);
    engine::Routine Change(std::function<engine::Routine(services::Backend::Outcome&)> change);

    engine::Ref<engine::ui::Text> state;
    engine::Ref<engine::Object> devices;
    engine::Ref<engine::ui::Button> showButton;
    engine::Ref<engine::Object> shown;
    engine::Ref<engine::ui::Text> word;
    engine::Ref<engine::ui::TextField> typed;
    engine::Ref<engine::ui::Button> takeButton;
    engine::Ref<engine::ui::Button> backButton;
    engine::Ref<engine::ui::Button> signOutButton;
    engine::Ref<engine::ui::Button> signInButton;
    engine::Ref<engine::ui::Text> problem;
};

} // namespace ui
