#include "screens/shop/shop_ui.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "foundation/net/connection_verifier.h"
#include "shop/analytics.h"
#include "shop/bundles.h"
#include "shop/iap_manager.h"
#include "ui/widgets/toggle_group.h"

namespace ui {

REGISTER_COMPONENT(ShopUI);

void ShopUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Sections", sections);
    parts.Bind("Tabs", tabs);
    parts.Bind("DailyRewards", dailyRewards);
}

void ShopUI::Connect(PersistentUI& hud)
{
    Shop& shop = *hud.Find<Shop>();
    shop.SetScreen(*this);
    shop.OnOpen.Always([this](Shop::Section place) {
        shop::Analytics::ShopOpen();
        tabs->Get<ToggleGroup>()->SetActiveToggle(0);
        ScrollTo(place);
    });
    tabs->SetActive(!dailyRewards->Children().empty());
}

void ShopUI::OnEnable()
{
    BaseFullscreenUI::OnEnable();
    auto& iap = core::Get<shop::IAPManager>();
    listening += iap.OnIAPInitialized.Subscribe([this] { Refresh(); });
    listening += iap.OnIAPBought.Subscribe([this](const std::string&) { Refresh(); });
    listening += iap.OnItemBought.Subscribe([this](const std::string&) { Refresh(); });
    listening += core::Get<shop::IStore>().OnFailed.Subscribe(
        [this](const std::string&, shop::PurchaseFailure) { Refresh(); });
    auto& boosts = core::Get<boosts::IncomeBoostManager>();
    listening += boosts.OnBoostActivated.Subscribe([this] { Refresh(); });
    listening += boosts.OnBoostExpired.Subscribe([this] { Refresh(); });
    listening += core::Get<shop::BundleManager>().OnActiveBundlesUpdated.Subscribe([this] { Refresh(); });
    if (auto* connection = core::Find<foundation::ConnectionVerifier>()) {
        listening += connection->OnConnectionStatusChanged.Subscribe([this](bool) { Refresh(); });
    }
    Refresh();
}

void ShopUI::OnDisable()
{
    listening.Clear();
    BaseFullscreenUI::OnDisable();
}

void ShopUI::Refresh()
{
    for (ShopSection* section : sections->FindAll<ShopSection>()) {
        section->Refresh();
    }
}

void ShopUI::ScrollTo(Shop::Section place)
{
    for (const ShopSection* section : sections->FindAll<ShopSection>()) {
        if (place != Shop::Section::Top && section->Place() == place && section->Owner().IsActiveSelf()) {
            BaseFullscreenUI::ScrollTo(*section->Owner().rect);
        }
    }
}

} // namespace ui
