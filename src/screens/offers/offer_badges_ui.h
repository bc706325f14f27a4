#pragma once

#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "shop/offers/offer.h"
#include "ui/hud/persistent_ui.h"

#include <deque>
#include <functional>
#include <string>
#include <vector>

namespace ui {

/// What the game proposes, at the hangar's left edge: the three most urgent offers. Those that want to be
/// seen at once wait here until nothing else is going on.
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
        std::function<std::string()> picture{}; ///< for those whose content changes
    };
    struct Popup {
        const shop::IOffer* offer = nullptr;
        std::function<void()> open;
    };
    Badge& Add(const char* name, shop::IOffer& offer, const std::function<void()>& open);
    engine::Routine Follow();
    void Refresh();
    static void Show(const Badge& badge);

    std::vector<Badge> badges;
    std::deque<Popup> waiting;
    int quiet = 0; // seconds since anything was going on
};

} // namespace ui
