#pragma once

#include "core/types/currency_type.h"
#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "screens/missions/reward_tag.h"

namespace ui {

/// A resource that rockets bring home, and what the next goal of it pays. A tap on the card claims it.
class SupplyCard : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

    void Show(core::ArtifactResource shown);
    core::ArtifactResource Resource() const { return resource; }
    engine::ui::Button& Card() const { return *Owner().Get<engine::ui::Button>(); }

private:
    std::string Places() const;

    core::ArtifactResource resource{};

    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> level;
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> description;
    engine::Ref<engine::ui::Bar> progress;
    engine::Ref<engine::ui::Text> progressText;
    engine::Ref<RewardTag> reward;
    engine::Ref<engine::Object> action;
};

} // namespace ui
