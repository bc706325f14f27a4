#include "screens/shop/shop_card.h"

#include "engine/ui/registry.h"
#include "engine/ui/touch_area.h"
#include "ui/audio/sound_effects_manager.h"

namespace ui {

REGISTER_COMPONENT(ShopCard);

void Paint(engine::ui::Box& card, const Palette& palette)
{
    // Darker, and a little warmer: plain shades of yellow look like olives.
    const auto shade = [&palette](float light) {
        const engine::Colour& from = palette.colour;
        return engine::Colour{from.r * light, from.g * light * 0.82f, from.b * light, 1};
    };
    card.look.face = {shade(0.72f), shade(0.48f)};
    card.look.edge = palette.innerFrame;
    card.Refresh();
}

std::string Great(const std::string& amount)
{
    return "<size=44><color=#FFC93C>" + amount;
}

void ShowWords(engine::Object& element, const std::string& words)
{
    element.SetActive(!words.empty());
    if (!words.empty()) {
        element.Find<engine::ui::Text>()->SetText(words);
    }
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
    ShowWords(*discount, offer.discount);
    ShowWords(*ribbon, offer.ribbon);
    price->Owner().SetActive(offer.price && !offer.sold);
    if (offer.price) {
        price->SetCost(*offer.price);
    }
    ShowWords(money->Owner(), offer.money);
    sold->SetActive(offer.sold);
    discount->rect->SetGrey(offer.sold);
    buy = offer.sold ? nullptr : offer.buy;
}

} // namespace ui
