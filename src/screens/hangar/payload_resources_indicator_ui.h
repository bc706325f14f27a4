#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace production {
class Mission;
class RocketTransport;
} // namespace production

namespace ui {

/// Reminds of what the finished rocket will bring home, over the top of the tower.
class PayloadResourcesIndicatorUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void Setup(const production::Mission& mission);

    /// Not while the payload itself is for sale, nor before the first launch has explained it.
    bool ShouldBeEnabled() const;
    void EvaluateVisibility() { Owner().SetActive(ShouldBeEnabled()); }

private:
    engine::Ref<production::RocketTransport> transport;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> amount;
};

} // namespace ui
