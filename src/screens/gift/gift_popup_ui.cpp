#include "screens/gift/gift_popup_ui.h"

#include "boosts/gifts/gift_bringer.h"
#include "boosts/gifts/gift_manager.h"
#include "core/by_type.h"
#include "economy/remote_settings.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/time_format.h"
#include "production/camera/camera_drag.h"
#include "screens/universe_map/universe_map.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/looks/item_picture.h"

namespace ui {

REGISTER_COMPONENT(GiftPopupUI);

namespace Remote = economy::RemoteSettings::RandomRewards;

namespace {

void ShowOnMap(const boosts::Actor& visitor)
{
    production::CameraDrag& drag = core::Get<UniverseMap>().Drag();
    drag.AnimateToPosition(glm::vec2(visitor.Owner().WorldPosition()), 0.15f);
}

} // namespace

void GiftPopupUI::Bind(engine::ui::Parts& parts)
{
    VisitorOfferUI::Bind(parts);
    parts.Bind("Coins", coins);
    parts.Bind("Cash", cash);
    parts.Bind("Amount", amountText);
    parts.Bind("Bonus", bonus);
    parts.Bind("BonusAmount", bonusText);
    parts.Bind("Timer", timer);
    parts.Bind("TimeLeft", timerText);
}

void GiftPopupUI::Connect(PersistentUI&)
{
    const auto open = [this](boosts::Actor& visitor) {
        auto& bringer = static_cast<boosts::GiftBringer&>(visitor);
        PlaySound(Sound::BasicClick);
        bringer.Start(Meet(bringer, bringer.interaction.Hold()));
    };
    const auto lookOf = [open](boosts::Actor& visitor) {
        VisitorMarker::Look look{.arrival = Sound::CraneStart, .portrait = "crane", .open = open};
        if (dynamic_cast<boosts::PrizeUfo*>(&visitor)) {
            look.arrival = Sound::UFOStart;
            look.departure = Sound::Woosh;
            look.portrait = "3d/ufo";
            look.show = ShowOnMap;
            look.view = core::Get<UniverseMap>().Drag().Owner().Get<engine::Camera>();
        }
        return look;
    };
    marker = std::make_unique<VisitorMarker>(core::Get<boosts::GiftManager>(), lookOf,
                                             std::vector{Backdrop::Hangar, Backdrop::Map});
}

// The player sees first how it is handed over.
engine::Routine GiftPopupUI::Meet(boosts::GiftBringer& bringer, engine::Lock waits)
{
    // Meanwhile no rocket leaves without the player, nothing opens over the gift, and nobody asks him
    // whether he wants to leave.
    engine::Lock buttons = PersistentUI::Current()->Owner().rect->locks.Hold();
    engine::Lock backKey = CloseableUIManager::Current()->backKeyLocks.Hold();
    co_await engine::Seconds{bringer.HandOverSeconds()};
    buttons.End();
    backKey.End();
    Present(bringer);
    waits.End();
}

void GiftPopupUI::Present(boosts::GiftBringer& bringer)
{
    gift = bringer.Brought();
    const bool isCash = gift->type == boosts::GiftType::HardCurrency;
    coins->SetActive(!isCash);
    coins->Get<engine::ui::Picture>()->SetSource(LargeCurrencyPicture(gift->reward.type));
    cash->SetActive(isCash);
    amountText->SetText(gift->plain.ToFormattedString());
    bonus->SetActive(gift->HasBonus()); // beside the amount, which doesn't hold it
    bonusText->SetText("+" + economy::CoinText(gift->reward.value - gift->plain.value));

    Offer offer{.isFree = gift->isFree, .adSource = economy::AdSource::RandomReward};
    // Nobody buys money with money.
    if (const core::SerializableCurrency& price = Remote::CustomPrice.Value(); price.value > 0 && !isCash) {
        offer.price = {.title = foundation::Translate("Main/bonus_reward_title"),
                       .body = foundation::LocalizedText("Main/bonus_reward_description_generic")
                                   .Format(gift->reward.ToFormattedString(), gift->reward.LocalizedName()),
                       .cost = price,
                       .source = economy::HardCurrencySpentSource::RandomReward};
    }
    Show(bringer, offer);
    const bool hurries = !gift->isFree || foundation::Settings::RandomRewardsSettings::AutoCloseFreeReward;
    timer->SetActive(hurries);
    if (hurries) {
        CloseAfter(static_cast<int>(Remote::PopupAutoCloseTimer.Value()));
    }
}

void GiftPopupUI::ShowTimeLeft(int seconds)
{
    timerText->SetText(foundation::TimeFormatter::FormatSingleUnit(seconds));
}

void GiftPopupUI::Reward()
{
    core::Get<boosts::GiftManager>().Give(*gift);
    FeedbackManager::Current()->ItemEarned().ShowCurrency(gift->reward);
}

} // namespace ui
