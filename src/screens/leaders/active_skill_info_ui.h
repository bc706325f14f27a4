#pragma once

#include "core/types/workstation.h"
#include "economy/leaders/leader_config.h"
#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "production/leaders/leader_view.h"

#include <string>

namespace ui {

/// One skill of a leader's boost: what it does, how strong it is, and what the next training brings.
class ActiveSkillInfoUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void Setup(const production::SuperWorkerView& itsLeader, const economy::ActiveAbilityInfo& itsSkill);

private:
    int UpgradeCount() const;
    void ShowPrice();
    void PromptUpgradeSkill() const;

    const production::SuperWorkerView* leader = nullptr;
    const economy::ActiveAbilityInfo* skill = nullptr;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> description;
    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> value;
    engine::Ref<engine::ui::Text> gain;
    engine::Ref<engine::ui::Button> train;
    engine::Ref<engine::ui::Text> price;
    engine::Ref<engine::Object> complete;
};

/// Where a crew member works, in one word.
std::string CrewStation(core::Workstation station);

} // namespace ui
