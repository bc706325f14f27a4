#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/text_field.h"
#include "services/cloud/backend.h"

#include <string>

namespace ui {

/// Why the server didn't do what it was asked about friends, as the name of a text.
const char* ProblemOf(services::Backend::Outcome outcome);

/// Asks for a first name, and whether the player begins a group or comes to one that he is invited to.
class JoinSheet : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;

private:
    void JoinBy(engine::ui::TextField* number);
    engine::Routine Join(std::string number);
    void SetInteractable(bool on) const;

    engine::Ref<engine::ui::TextField> firstName;
    engine::Ref<engine::ui::TextField> word;
    engine::Ref<engine::ui::Button> begin;
    engine::Ref<engine::ui::Button> join;
    engine::Ref<engine::ui::Text> problem;
};

} // namespace ui
