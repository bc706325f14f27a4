#pragma once

#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "shop/offers/offer.h"
#include "ui/hud/persistent_ui.h"

#include <functional>
#include <string>
#include <vector>

namespace ui {

/// What the game proposes, at the hangar's left edge: the three most urgent offers. Now and then one opens by
/// itself, when nothing else is going on.
class OfferBadgesUI : public engine::Component, public HudScreen {
public:
    void Connect(PersistentUI& hud) override;
    void OnEnable() override;

private:
    struct Badge {
        shop::IOffer* offer = nullptr;
        engine::Ref<engine::Object> object;
        engine::Ref<engine::ui::Box> ring;
        engine::Ref<engine::ui::Text> note;
        std::function<void()> open;
        std::function<std::string()> picture{}; ///< for those whose content changes
    };
    Badge& Add(const char* name, shop::IOffer& offer, const std::function<void()>& open);
    engine::Routine Follow();
    static engine::Routine AwaitMoments(engine::Ref<OfferBadgesUI> self);
    void OpenNext() const;
    void Refresh();
    static void Show(const Badge& badge);

    std::vector<Badge> badges;
};

} // namespace ui
