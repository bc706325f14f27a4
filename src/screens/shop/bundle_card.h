#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "shop/bundles.h"
#include "shop/iap_manager.h"

namespace ui {

/// A bundle with everything in it, to buy. Gone once the player has had it.
class BundleCard : public engine::Component {
public:
    void Setup(const shop::BundleInstance& shown, shop::IAPSource source = shop::IAPSource::Shop);
    bool CanBeBought() const;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    shop::BundleInstance bundle;
    shop::IAPSource source{};
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::Object> items;
    engine::Ref<engine::Object> value;
    engine::Ref<engine::ui::Button> buy;
};

} // namespace ui
