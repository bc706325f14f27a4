#include "ui/popups/no_money_ui.h"

#include "core/tutorial_progress.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "foundation/text/localization.h"
#include "ui/command_table/shop.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <utility>

namespace ui {

REGISTER_COMPONENT(NoMoneyUI);

using core::CurrencyType;
using foundation::Translate;

namespace {

struct Message {
    CurrencyType currency;
    const char* picture;
    const char* title;
    const char* body;
};
constexpr std::array Messages{
    Message{CurrencyType::Soft, "3d/coins", "Main/label_not_enough_coins",
            "Main/label_not_enough_coins_body"},
    Message{CurrencyType::Hard, "3d/cash", "Main/label_not_enough_cash", "Main/label_not_enough_cash_body"},
    Message{CurrencyType::Ad, "3d/gem", "Main/label_not_enough_gems", "Main/label_not_enough_gems_body"},
    Message{CurrencyType::Skill, "3d/skill", "Main/label_not_enough_skill_points",
            "Main/label_not_enough_skill_points_body"}};

/// Before, the shop would only distract from the first battery.
bool KnowsShop()
{
    return core::Tutorial().IsStepComplete(core::TutorialStepId::UseBattery) && !Shop::IsLocked();
}

} // namespace

void NoMoneyUI::Show(CurrencyType missing, Action onConfirm, Action onCancel)
{
    const auto message = std::ranges::find(Messages, missing, &Message::currency);
    if (message == Messages.end()) {
        throw std::invalid_argument("Nobody sells that currency");
    }
    currency = missing;
    confirmed = std::move(onConfirm);
    cancelled = std::move(onCancel);
    const bool sold = missing == CurrencyType::Hard && KnowsShop();
    // Without a shop, what is left is to earn it.
    const bool earned = missing == CurrencyType::Hard && !sold;
    SetTexts(Translate(message->title), Translate(earned ? "Main/label_earn_cash" : message->body));
    SetAnswers(Translate(sold ? "Main/no_credits_popup_shop_button" : "Main/generic_ok"));
    Owner().Child("Missing")->Get<engine::ui::Picture>()->SetSource(message->picture);
    Open();
}

void NoMoneyUI::Confirm()
{
    cancelled = {};
    if (const Action action = std::exchange(confirmed, {})) {
        action();
    }
    Close();
    if (currency == CurrencyType::Hard && KnowsShop()) {
        Shop::Open(Shop::Section::HardCurrency);
    }
}

void NoMoneyUI::OnClosed()
{
    ConfirmationPopup::OnClosed();
    if (const Action action = std::exchange(cancelled, {})) {
        action();
    }
}

} // namespace ui
