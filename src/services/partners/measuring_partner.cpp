/*
 * Passes the game's events, paid ads and purchases on to a measuring partner under the names used
 * there. All of them go through LogAppEvent, which queues them until the partner is ready. Start
 * runs at once if the consent is settled, otherwise on the player's answer, and again after each
 * pause with the consent settled. HandleReady then tells the partner of the permission and empties
 * the queue.
 */
#include "services/partners/measuring_partner.h"

#include "engine/scene/now.h"
#include "services/ads/ad_manager.h"
#include "services/analytics/event_file.h"
#include "services/consent/app_tracking_transparency_model.h"

#include <algorithm>

namespace services {

namespace {

constexpr const char* ValueToSum = "value_to_sum";

std::string ValueOf(const AnalyticsEvent& event, std::string_view name)
{
    const auto found = std::ranges::find(event.parameters, name, &EventParameter::name);
    return found == event.parameters.end() ? "" : found->value;
}

} // namespace

void NotingPartner::Send(const std::string& event, const Parameters& parameters)
{
    // This partner sends nothing: it writes the event with the present time to the event file.
    WriteToEventFile({event, engine::UtcNow(), parameters});
}

MeasuringManager::MeasuringManager(std::shared_ptr<IMeasuringPartner> itsPartner,
                                   IMeasuringPartner::Keys itsKeys, AppTrackingTransparencyModel& itsConsent,
                                   AdManager& ads, engine::Event<bool>& onPause)
    : partner(std::move(itsPartner)), keys(std::move(itsKeys)), consent(itsConsent)
{
    subscriptions += AnalyticsManager::Instance().OnSend.Subscribe(
        [this](const AnalyticsEvent& event) { Translate(event); });
    // `ads` is captured by reference and asked for its provider only when an ad has been paid, so
    // it must live as long as the subscription.
    subscriptions += ads.OnAdPaid.Subscribe([this, &ads](const PaidAdDetails& paid) {
        LogAppEvent("ad_revenue", {{"ad_platform", ads.ActiveProvider().Name()},
                                   {"currency", paid.currencyCode},
                                   {"revenue", paid.value},
                                   {"ad_unit_id", paid.adUnitId},
                                   {"network_name", paid.adapterName},
                                   {"placement_name", paid.placementName},
                                   {"ad_type", paid.adType}});
    });
    subscriptions += onPause.Subscribe([this](bool paused) {
        if (!paused && consent.IsConsentDefined()) {
            Start();
        }
    });
    if (consent.IsConsentDefined()) {
        Start();
    } else {
        // Either answer starts the partner; HandleReady asks for the permission itself.
        subscriptions += consent.OnPermissionStatusChanged.Subscribe([this](bool) { Start(); });
    }
}

void MeasuringManager::Start()
{
    if (isReady) {
        HandleReady(); // the player is back
    } else {
        partner->Start(keys, [this] { HandleReady(); });
    }
}

void MeasuringManager::HandleReady()
{
    isReady = true;
    // The permission goes first, so that the partner knows it before any event. The activation
    // follows, ahead of what has been waiting.
    partner->AllowTracking(consent.HasPermission());
    partner->Send("EVENT_NAME_ACTIVATED_APP", {});
    while (!pendingEvents.empty()) {
        // Moved out into values of its own, as references into the queue would dangle after
        // pop_front.
        const auto [name, parameters] = std::move(pendingEvents.front());
        pendingEvents.pop_front();
        partner->Send(name, parameters);
    }
}

void MeasuringManager::LogAppEvent(std::string name, Parameters parameters)
{
    if (isReady) {
        partner->Send(name, parameters);
    } else {
        // Added at the end and taken from the front, so the partner gets waiting events in the
        // order they were logged.
        pendingEvents.emplace_back(std::move(name), std::move(parameters));
    }
}

void MeasuringManager::LogPurchase(std::string_view productId, double price, bool isRestored)
{
    // A purchase at 4.99 that is restored later is sent with 4.99 and then with 0, so the
    // partner's sum stays 4.99.
    LogAppEvent("purchase", {{"product_id", productId},
                             {ValueToSum, isRestored ? 0 : price}, // it was told of before
                             {"is_restored", isRestored}});
}

/// The game's events that a partner wants to hear of have other names there.
void MeasuringManager::Translate(const AnalyticsEvent& event)
{
    // The end of the tutorial goes out under two names. An event that matches none of these
    // branches isn't passed on.
    if (event.name == "tutorial_complete") {
        LogAppEvent("fb_mobile_tutorial_completion");
        LogAppEvent("tutorial_complete");
    } else if (event.name == "PlayerProgressionV2") {
        // Each level adds 1, so the partner's sum is the number of levels.
        LogAppEvent("fb_mobile_level_achieved", {{ValueToSum, 1}});
    } else if (event.name == "spend_virtual_currency") {
        LogAppEvent("fb_mobile_spent_credits",
                    {{ValueToSum, ValueOf(event, "value")}, {"fb_content_id", ValueOf(event, "item_name")}});
    }
}

} // namespace services
