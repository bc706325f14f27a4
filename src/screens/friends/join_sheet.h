#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/text_field.h"

namespace ui {

/// Asks for a first name and for the word that the player shares with his friends.
class JoinSheet : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Routine Join();

    engine::Ref<engine::ui::TextField> firstName;
    engine::Ref<engine::ui::TextField> word;
    engine::Ref<engine::ui::Button> join;
    engine::Ref<engine::ui::Text> problem;
};

} // namespace ui
