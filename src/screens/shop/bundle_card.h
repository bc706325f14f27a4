#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "shop/bundles.h"
#include "shop/iap_manager.h"

#include <string>

namespace ui {

/// A bundle with everything in it, to buy.
class BundleCard : public engine::Component {
public:
    shop::IAPSource source = shop::IAPSource::Shop;
    /// The template of each thing in it.
    std::string item = "ui/shop/bundle_item";

    static void Describe(auto& self, auto& fields) { fields("item", self.item); }
    void Setup(const shop::BundleInstance& shown);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;

private:
    shop::BundleInstance bundle;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::Object> items;
    engine::Ref<engine::Object> value;
    engine::Ref<engine::ui::Button> buy;
};

} // namespace ui
