#pragma once

#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "services/ads/sponsor_network.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

/// Tells of a sponsor for as long as an ad would take. Whoever leaves early goes without the reward.
class SponsorCardUI : public OverlayedCloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    bool EnableOverlayClose() const override { return false; }
    void OnEnable() override;
    void OnClosed() override;
    void OnDestroy() override;
    ~SponsorCardUI() override;

private:
    void Show(services::SponsorNetwork::Closed then);
    engine::Routine CountDown();
    void Answer();
    engine::Routine Arrive() override;
    engine::Routine Leave() override;

    services::SponsorNetwork* network = nullptr;
    services::SponsorNetwork::Closed closed;
    std::size_t next = 0;
    bool isOver = false;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<engine::ui::Box> ring;
    engine::Ref<engine::ui::Text> left;
    engine::Ref<engine::ui::Button> leave;
};

} // namespace ui
