#include "screens/shop/purchase_sheet.h"

#include "core/by_type.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/data/enum.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "shop/iap_manager.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/product_look.h"
#include "ui/popups/popup_manager.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(PurchaseSheetUI);

using foundation::Translate;

void PurchaseSheetUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Picture", picture);
    parts.Bind("Product", product);
    parts.Bind("Price", price);
    parts.Bind("Buy", buy);
}

void PurchaseSheetUI::Connect(PersistentUI&)
{
    buy->OnClick.Always([this] {
        Answer(true);
        Close();
    });
    subscriptions += core::Get<shop::IAPManager>().OnIAPFailed.Subscribe(
        [](const std::string&, shop::PurchaseFailure reason) {
            const std::string why = core::Get<shop::IAPManager>().IsAvailable()
                                        ? std::string(foundation::EnumName(reason))
                                        : foundation::ConnectionVerifier::NoInternetText().Value();
            PopupManager::DisplayDialog(Translate("Main/shop_purchase_error_title"),
                                        foundation::FormatText(Translate("Main/shop_purchase_error"), why),
                                        PopupManager::AboveEverything);
        });
    store = core::Find<shop::LocalStore>();
    if (store) {
        store->ask = [this](const shop::Product& sold, shop::LocalStore::Answer its) {
            Ask(sold, std::move(its));
        };
    }
}

PurchaseSheetUI::~PurchaseSheetUI()
{
    if (store) {
        store->ask = nullptr;
        Answer(false);
    }
}

void PurchaseSheetUI::Ask(const shop::Product& sold, shop::LocalStore::Answer itsAnswer)
{
    answer = std::move(itsAnswer);
    picture->SetSource(ProductPicture(sold));
    product->SetText(ProductName(sold));
    price->SetText(sold.priceText);
    Open();
}

void PurchaseSheetUI::Answer(bool buys)
{
    if (const auto tell = std::exchange(answer, {})) {
        tell(buys);
    }
}

void PurchaseSheetUI::OnClosed()
{
    OverlayedCloseableUI::OnClosed();
    Answer(false);
}

engine::Routine PurchaseSheetUI::Arrive()
{
    return engine::ui::SlideIn(Owner().rect);
}

engine::Routine PurchaseSheetUI::Leave()
{
    return engine::ui::SlideOut(Owner().rect);
}

} // namespace ui
