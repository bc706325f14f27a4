#include "screens/shop/shop_card.h"

#include "engine/ui/registry.h"
#include "engine/ui/touch_area.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/widgets/words.h"

namespace ui {

REGISTER_COMPONENT(ShopCard);

std::string Great(const std::string& amount)
{
    return "<size=44><color=#FFC93C>" + amount;
}

void ShopCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Ground", ground);
    parts.Bind("Light", light);
    parts.Bind("Picture", picture);
    parts.Bind("Title", title);
    parts.Bind("Note", note);
    parts.Bind("Amount", amount);
    parts.Bind("Discount", discount);
    parts.Bind("Ribbon", ribbon);
    parts.Bind("Cost", price);
    parts.Bind("Money", money);
    parts.Bind("Sold", sold);
}

void ShopCard::OnCreate()
{
    const auto tapped = [this] {
        if (buy) {
            PlaySound(Sound::ShowPopup);
            const auto action = buy; // it may set the card up anew
            action();
        }
    };
    Owner().Find<engine::ui::TouchArea>()->OnClick.Always(tapped);
    price->Owner().Get<engine::ui::Button>()->OnClick.Always(tapped);
    money->OnClick.Always(tapped);
}

void ShopCard::Setup(const ShopOffer& offer)
{
    Paint(*ground, offer.palette);
    light->SetTint(offer.palette.innerFrame);
    picture->SetSource(offer.picture);
    picture->Area().SetScale(offer.pictureScale);
    ShowWords(title->Owner(), offer.title);
    ShowWords(note->Owner(), offer.note);
    ShowWords(*amount, offer.amount);
    ShowWords(*discount, offer.sold ? "" : offer.discount);
    ShowWords(*ribbon, offer.ribbon);
    price->Owner().SetActive(offer.price && !offer.sold);
    if (offer.price) {
        price->SetCost(*offer.price);
    }
    ShowWords(money->Owner(), offer.money);
    sold->SetActive(offer.sold);
    buy = offer.sold ? nullptr : offer.buy;
}

} // namespace ui
