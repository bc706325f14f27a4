#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "shop/iap_manager.h"

namespace ui {

/// What the piggy bank holds, with a button that opens it for real money, or that leads to the pig.
class PiggyBankCard : public engine::Component {
public:
    /// The button asks for money at once; else the player has a look at the pig first.
    bool buys = false;
    shop::IAPSource source = shop::IAPSource::Shop;

    static void Describe(auto& self, auto& fields) { fields("buys", self.buys); }
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { listening.Clear(); }

private:
    void Refresh();

    engine::Ref<engine::ui::Text> amount;
    engine::Ref<engine::ui::Text> price;
    engine::Ref<engine::ui::Bar> filling;
    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::Object> full;
    engine::Ref<engine::Object> value;
    engine::Subscriptions listening;
};

} // namespace ui
