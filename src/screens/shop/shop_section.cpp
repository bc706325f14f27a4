#include "screens/shop/shop_section.h"

#include "ui/hud/persistent_ui.h"
#include "ui/widgets/card_list.h"
#include "ui/widgets/timer_text.h"

#include <utility>

namespace ui {

void ShopSection::ShowSmall(const char* row, const std::vector<ShopOffer>& offers) const
{
    ShowCards<ShopCard>(*Owner().Child(row), "ui/shop/small_card", offers);
}

void ShopSection::ShowWide(const char* row, const std::vector<ShopOffer>& offers) const
{
    ShowCards<ShopCard>(*Owner().Child(row), "ui/shop/wide_card", offers);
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
    offer.price = sale.price;
    question.picture = offer.picture;
    question.palette = offer.palette;
    question.sale = sale;
    offer.buy = [question = std::move(question)] {
        PersistentUI::Current()->Find<ShopConfirmationUI>()->Ask(question);
    };
    return offer;
}

} // namespace ui
