/*
 * Checks what a MeasuringManager passes on to its partner, and when, by letting a recording
 * partner write every call into one string. Events, paid ads and a pause come in before the
 * consent is defined and have to wait. The answer then starts the partner, and its ready callback
 * releases what was held back, in order.
 */
#include "core/save/save_folder.h"
#include "engine/scene/world.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/thread/main_thread.h"
#include "services/ads/ad_manager.h"
#include "services/ads/dummy_ad_provider.h"
#include "services/partners/measuring_partner.h"

#include <doctest/doctest.h>

using namespace services;

namespace {

struct Partner : IMeasuringPartner {
    std::string log;
    // Kept instead of being called in Start, so that the test can look at the time between the
    // start and readiness.
    std::function<void()> isReady;

    void Start(const Keys& keys, std::function<void()> ready) override
    {
        log += "start with " + keys.key + "; ";
        isReady = std::move(ready);
    }
    void AllowTracking(bool isAllowed) override { log += isAllowed ? "track; " : "don't track; "; }
    // Each value is written after a space, so an empty one still leaves a trace: the four spaces
    // after 0.5 are four empty parameters.
    void Send(const std::string& event, const Parameters& parameters) override
    {
        log += event;
        for (const EventParameter& parameter : parameters) {
            log += " " + parameter.value;
        }
        log += "; ";
    }
};

struct Consent : AppTrackingTransparencyModel {
    // Empty means not asked yet, which differs from a refusal: false already lets the partner
    // start.
    std::optional<bool> answer;
    bool IsConsentDefined() const override { return answer.has_value(); }
    bool HasPermission() const override { return answer.value_or(false); }
};

} // namespace

TEST_CASE("a partner hears nothing before the player's answer, and then everything once")
{
    const SaveFolder folder;
    engine::World world;
    foundation::MainThread::Initialize();
    {
        // This inner block destroys the manager and the ads before MainThread::Destroy runs.
        foundation::CoroutineRunner& runner = foundation::CoroutineRunner::Instance();
        engine::Event<bool> onPause;
        AdManager ads(runner, onPause,
                      {.makeDefaultProvider = [&] { return std::make_unique<DummyAdProvider>(runner); }});
        const auto partner = std::make_shared<Partner>();
        Consent consent;
        MeasuringManager measuring(partner, {"our key", "our secret"}, consent, ads, onPause);
        Send("tutorial_complete");
        Send("spend_virtual_currency", [] { return Parameters{{"item_name", "Payload"}, {"value", 40}}; });
        ads.OnAdPaid({.currencyCode = "EUR", .value = 0.5});
        onPause(false);
        CHECK(partner->log.empty());

        consent.answer = false;
        consent.OnPermissionStatusChanged(false);
        CHECK(partner->log == "start with our key; ");
        partner->log.clear();
        partner->isReady();
        CHECK(partner->log ==
              "don't track; EVENT_NAME_ACTIVATED_APP; fb_mobile_tutorial_completion; tutorial_complete; "
              "fb_mobile_spent_credits 40 Payload; ad_revenue DummyAdProvider EUR 0.5    ; ");
        partner->log.clear();
        onPause(true);
        onPause(false);
        // The flag decides the price that is told: 1.99 goes out as it is with false, while 4.99
        // becomes 0 with true.
        measuring.LogPurchase("pack", 1.99, false);
        measuring.LogPurchase("pass", 4.99, true);
        CHECK(partner->log ==
              "don't track; EVENT_NAME_ACTIVATED_APP; purchase pack 1.99 False; purchase pass 0 True; ");
    }
    foundation::MainThread::Destroy();
}
