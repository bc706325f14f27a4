#include "screens/shop/shop_section.h"

#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "shop/iap_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/widgets/card_list.h"
#include "ui/widgets/timer_text.h"

#include <utility>

namespace ui {

namespace {

bool Show(engine::Object& row, const char* card, std::vector<ShopOffer> offers)
{
    std::erase_if(offers, [](const ShopOffer& offer) { return shop::IsSwitchedOff(offer.id); });
    ShowCards<ShopCard>(row, card, offers);
    return !offers.empty();
}

} // namespace

bool ShopSection::ShowSmall(const char* row, std::vector<ShopOffer> offers) const
{
    return Show(*Owner().Child(row), "ui/shop/small_card", std::move(offers));
}

bool ShopSection::ShowWide(const char* row, std::vector<ShopOffer> offers) const
{
    return Show(*Owner().Child(row), "ui/shop/wide_card", std::move(offers));
}

void ShopSection::CountDownTo(const engine::DateTime& local)
{
    TimerText& timer = *Owner().Find<TimerText>();
    if (subscriptions.Empty()) {
        subscriptions += timer.OnElapsed.Subscribe([this] { Refresh(); });
    }
    timer.SetEnd(local.ToUniversalTime());
}

ShopOffer ShopSection::ForGameMoney(ShopOffer offer, const shop::Sale& sale, ShopQuestion question)
{
    offer.id = sale.id;
    offer.price = sale.price;
    if (sale.discount > 0) {
        offer.discount = foundation::FormatText(foundation::Translate("Main/shop_discount"), sale.discount);
    }
    question.picture = offer.picture;
    question.palette = offer.palette;
    question.sale = sale;
    offer.buy = [question = std::move(question)] {
        PersistentUI::Current()->Find<ShopConfirmationUI>()->Ask(question);
    };
    return offer;
}

} // namespace ui
