#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace game {
class MissionBuilder;
}

namespace ui {

/// Reminds of what the finished rocket will bring home, over the top of the tower.
class PayloadResourcesIndicatorUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void Setup(game::MissionBuilder& itsMission);

    /// Not while the payload itself is for sale, nor before the first launch has explained it.
    bool ShouldBeEnabled() const;
    void EvaluateVisibility() { Owner().SetActive(ShouldBeEnabled()); }

private:
    engine::Ref<game::MissionBuilder> mission;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> amount;
};

} // namespace ui
