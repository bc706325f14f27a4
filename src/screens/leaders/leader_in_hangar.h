#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "production/mission/mission.h"

namespace ui {

/// Puts everything over the hangar that belongs to its leader: his boost, his stories, and the sign that
/// somebody would like to have the job.
void MakeLeaderUI(engine::Object& canvas, production::Mission& mission);

/// "Ready to join!" over the empty stand. A tap leads to the leader who waits.
class ReadyLeaderSign : public engine::Component {
public:
    void Setup(production::Mission& itsMission);

    void Bind(engine::ui::Parts& parts)
    {
        parts.Bind("ReadyToJoin", button);
        parts.Bind("Words", text);
    }
    void OnCreate() override;

private:
    /// Who can be won right now, else who has no work; empty for nobody.
    static std::string WhoWaits();
    void Evaluate();

    engine::Ref<production::Mission> mission;
    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::ui::Text> text;
};

} // namespace ui
