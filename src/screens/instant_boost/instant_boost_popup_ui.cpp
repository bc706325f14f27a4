#include "screens/instant_boost/instant_boost_popup_ui.h"

#include "boosts/actors/instant_boost_manager.h"
#include "core/by_type.h"
#include "economy/items/item_ids.h"
#include "economy/remote_settings.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/time_format.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/indicators/visitor_bubble.h"

namespace ui {

REGISTER_COMPONENT(InstantBoostPopupUI);

namespace {

boosts::InstantBoostManager& Manager()
{
    return core::Get<boosts::InstantBoostManager>();
}

} // namespace

void InstantBoostPopupUI::Bind(engine::ui::Parts& parts)
{
    VisitorOfferUI::Bind(parts);
    parts.Bind("Multiplier", multiplierText);
    parts.Bind("Description", descriptionText);
    parts.Bind("Gain", gain);
}

void InstantBoostPopupUI::Connect(PersistentUI&)
{
    marker = std::make_unique<VisitorMarker>(
        Manager(), VisitorMarker::Look{.arrival = Sound::SpaceDogStart,
                                       .portrait = "3d/dog",
                                       .open = [this](boosts::Actor& dog) { Meet(dog); }});
    constexpr float overHisHead = 1.75f;
    subscriptions += Manager().OnArrive.Subscribe(
        [](boosts::Actor& dog) { VisitorBubble::Make(dog, "coin", overHisHead); });
}

void InstantBoostPopupUI::Meet(boosts::Actor& dog)
{
    const std::string description =
        foundation::LocalizedText("Main/instant_boost_description")
            .Format(Manager().Multiplier(),
                    foundation::TimeFormatter::FormatSingleUnit(Manager().Duration(),
                                                                foundation::TimeFormatterUnit::Seconds));
    multiplierText->SetText(foundation::FormatNumber(Manager().Multiplier(), "0.##") + "x");
    descriptionText->SetText(description);
    gain->Show(Manager().ActiveBoost() ? 0 : Manager().Multiplier());
    const core::SerializableCurrency& price = economy::RemoteSettings::InstantBoost::CustomPrice.Value();
    Offer offer{.isFree = Manager().IsFree(), .adSource = economy::AdSource::InstantBoost};
    if (price.value > 0) {
        offer.price = {.title = foundation::Translate("Main/instant_boost_title"),
                       .body = description,
                       .cost = price,
                       .source = economy::HardCurrencySpentSource::InstantBoost};
    }
    Show(dog, offer);
}

void InstantBoostPopupUI::Reward()
{
    Manager().ApplyBoost();
    FeedbackManager::Current()->ItemEarned().ShowMultiplier(economy::ItemIds::SpaceDogBoost,
                                                            Manager().Multiplier());
}

} // namespace ui
