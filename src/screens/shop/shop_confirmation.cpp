#include "screens/shop/shop_confirmation.h"

#include "engine/ui/registry.h"
#include "screens/shop/chances_ui.h"
#include "screens/shop/shop_card.h"
#include "shop/analytics.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/hud/persistent_ui.h"
#include "ui/popups/no_money_ui.h"
#include "ui/widgets/words.h"

namespace ui {

REGISTER_COMPONENT(ShopConfirmationUI);

void ShopConfirmationUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Title", title);
    parts.Bind("About", text);
    parts.Bind("Note", note);
    parts.Bind("Gain", gain);
    parts.Bind("Ground", ground);
    parts.Bind("Light", light);
    parts.Bind("Picture", picture);
    parts.Bind("Chances", chances);
    parts.Bind("Confirm", price);
}

void ShopConfirmationUI::OnCreate()
{
    price->Owner().Get<engine::ui::Button>()->OnClick.Always([this] {
        if (WasSeen()) {
            Confirm();
        }
    });
    chances->OnClick.Always(
        [this] { PersistentUI::Current()->Find<ChancesUI>()->Show(question.title, question.box); });
}

void ShopConfirmationUI::Ask(const ShopQuestion& about)
{
    question = about;
    shop::Analytics::ShopItemClick(question.sale.id);
    title->SetText(question.title);
    text->SetText(question.text);
    ShowWords(note->Owner(), question.note);
    gain->Show(question.boost);
    Paint(*ground, question.palette);
    light->SetTint(question.palette.innerFrame);
    picture->SetSource(question.picture);
    chances->Owner().SetActive(!question.box.empty());
    price->SetCost(question.sale.price);
    Open();
}

void ShopConfirmationUI::Confirm()
{
    const shop::Sale sale = question.sale;
    const economy::SourcePosition from = PositionOf(*price->Owner().rect);
    Close();
    if (!sale.price.CanSpend()) {
        shop::Analytics::ItemTransactionResult(sale.id, sale.price.type, "NoMoney");
        PersistentUI::Current()->Find<NoMoneyUI>()->Show(sale.price.type);
    } else {
        shop::Purchase(sale, from);
    }
}

} // namespace ui
