#pragma once

#include "screens/shop/shop_section.h"
#include "ui/command_table/full_page.h"
#include "ui/command_table/shop.h"

namespace ui {

/// The shop: a long page of sections. Whoever leads here says which one.
class ShopUI : public BaseFullscreenUI {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh();
    void ScrollTo(Shop::Section place);

    engine::Ref<engine::Object> sections;
    engine::Ref<engine::Object> tabs;
    engine::Ref<engine::Object> dailyRewards;
    engine::Subscriptions listening;
};

} // namespace ui
