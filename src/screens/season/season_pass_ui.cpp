#include "screens/season/season_pass_ui.h"

#include "core/by_type.h"
#include "economy/balance/balance_of.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "progression/seasons/season_manager.h"
#include "screens/season/prize_tip.h"
#include "screens/season/season_prize.h"
#include "shop/iap_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"

namespace ui {

REGISTER_COMPONENT(SeasonPassUI);

using foundation::Translate;
using progression::SeasonManager;

namespace {

/// The season's own pass, where it is one that the store sells.
std::string ProductOf(const SeasonManager& seasons)
{
    const std::string& own = seasons.Season().seasonPassId;
    const bool isForSale =
        own.starts_with(shop::ProductIds::SeasonPass) && core::Get<shop::IAPManager>().GetProduct(own);
    return isForSale ? own : std::string(shop::ProductIds::SeasonPass);
}

} // namespace

void SeasonPassUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Description", description);
    parts.Bind("Examples", examples);
    parts.Bind("Buy", buy);
    parts.Bind("Price", price);
}

void SeasonPassUI::Connect(PersistentUI&)
{
    closeEverythingOnTop = false;
    auto& seasons = core::Get<SeasonManager>();
    buy->OnClick.Always([this, &seasons] {
        if (!seasons.CanUnlockPass()) {
            Close(); // nobody could give him what he pays for
            return;
        }
        core::Get<shop::IAPManager>().Buy(ProductOf(seasons), {.source = shop::IAPSource::Season});
    });
    subscriptions += seasons.OnPassUnlocked.Subscribe([this] {
        if (IsOpen()) {
            Close();
        }
        if (const FeedbackManager* feedback = FeedbackManager::Current()) {
            feedback->ItemEarned().ShowSeasonPass();
        }
    });
    subscriptions += seasons.OnChange.Subscribe([this, &seasons] {
        if (IsOpen() && !seasons.IsOpen()) {
            Close();
        }
    });
    if (auto* connection = core::Find<foundation::ConnectionVerifier>()) {
        subscriptions += connection->OnConnectionStatusChanged.Subscribe([this](bool) {
            if (IsOpen()) {
                ShowPrice();
            }
        });
    }
}

void SeasonPassUI::Appear()
{
    OverlayedCloseableUI::Appear();
    const auto* open = core::Find<SeasonManager>();
    if (!open || !open->IsOpen()) {
        return; // somebody looks at the template alone
    }
    const SeasonManager& seasons = *open;
    description->SetText(foundation::FormatText(Translate("Main/liveops_pass_confirmation_popup_description"),
                                                economy::SeasonBalance().SeasonName(),
                                                Translate("Main/liveops_season_pass_name")));
    const auto prizes = seasons.Content().StoreFrontPrizes();
    const auto& places = examples->Children();
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->SetActive(i < prizes.size());
        if (i < prizes.size()) {
            auto* made = places[i]->Find<SeasonPrize>();
            if (!made) {
                made = engine::ui::Templates::Make("ui/season/prize", places[i].get()).Get<SeasonPrize>();
                Owner().Get<PrizeTip>()->Serve(*made);
            }
            made->Setup(prizes[i]);
            made->Show({});
        }
    }
    ShowPrice();
}

void SeasonPassUI::ShowPrice() const
{
    const auto& iap = core::Get<shop::IAPManager>();
    const shop::Product* product = iap.GetProduct(ProductOf(core::Get<SeasonManager>()));
    const bool isForSale = iap.IsAvailable() && product;
    buy->SetInteractable(isForSale);
    price->SetText(isForSale ? foundation::FormatText(Translate("Main/shop_purchase"), product->priceText)
                             : Translate("Main/generic_no_internet"));
}

} // namespace ui
