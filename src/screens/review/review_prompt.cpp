/*
 * Decides when to ask for a review and handles the answer. Launch and daily reward events lead to
 * Ask, which drops some requests, merely counts others, and passes the rest to ForceAsk. That one
 * counts the request and puts up the question, whose buttons lead to Answer. The answers are kept
 * in the device's preferences and the number of requests in PlayStatistics, and Ask consults both.
 */
#include "screens/review/review_prompt.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/app/open_url.h"
#include "engine/data/date_json.h"
#include "engine/data/preferences.h"
#include "engine/scene/now.h"
#include "foundation/data/enum.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"
#include "progression/analytics.h"
#include "services/play_statistics.h"
#include "ui/links/product_links.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

namespace ui {

using foundation::Translate;
namespace Remote = economy::RemoteSettings::Review;

namespace {

constexpr int OverScreens = 20;

// The device remembers the answers, whichever save it plays.
constexpr const char* RatedKey = "HasRated";
constexpr const char* RefusedKey = "RefusedToRate";

bool HasRated()
{
    return engine::PlayerPreferences().GetInt(RatedKey) != 0;
}

bool HasJustRefused()
{
    engine::DateTime refused;
    engine::FromJson(engine::PlayerPreferences().GetText(RefusedKey), refused);
    const engine::TimeSpan since = engine::UtcNow() - refused;
    // A refusal that lies in the future, as after the clock was set back, gives a negative span
    // and doesn't count as recent. One that is 23 hours old still holds, one of exactly 24 hours
    // doesn't.
    return since >= engine::TimeSpan::Zero && since < engine::TimeSpan::FromDays(1);
}

void OfferMail()
{
    const std::string& address = ProductLinks::Get().supportAddress;
    if (!address.empty()) {
        PopupManager::DisplayConfirmation(
            Translate("Main/feedback_popup_title"), Translate("Main/feedback_popup_description"),
            {Translate("Main/generic_yes"), [address] { engine::OpenUrl(FeedbackMail(address)); }},
            {Translate("Main/generic_no")}, OverScreens);
    }
}

void Answer(ReviewSource source, bool agreed)
{
    progression::Analytics::AskForReview(foundation::EnumName(source), agreed);
    engine::Preferences& device = engine::PlayerPreferences();
    if (agreed) {
        device.SetInt(RatedKey, 1);
        engine::OpenUrl(ProductLinks::Get().reviews);
    } else {
        device.SetText(RefusedKey, engine::ToJson(engine::UtcNow()));
        OfferMail();
    }
    // Writes out whichever of the two keys was set above.
    device.Commit();
}

void Show(ReviewSource source)
{
    PopupManager::DisplayConfirmation(
        Translate("Main/generic_rate_us"), Translate("Main/rate_us_popup_description"),
        {Translate("Main/generic_yes"), [source] { Answer(source, true); }},
        {Translate("Main/generic_no"), [source] { Answer(source, false); }}, OverScreens);
}

} // namespace

ReviewPrompt::ReviewPrompt()
{
    core::GameSession& session = *core::GameSession::Current();
    subscriptions += session.OnRocketLaunched.Subscribe([this, &session] {
        if (IsDueAfter(session.Model().totalRocketsLaunched)) {
            Ask(ReviewSource::RocketLaunched);
        }
    });
    subscriptions += session.Get<economy::Player>().rewards.OnDailyRewardObtained.Subscribe([this](int day) {
        if (day == foundation::Settings::ReviewSettings::AskOnDailyRewardDay) {
            Ask(ReviewSource::DailyReward);
        }
    });
}

bool ReviewPrompt::IsDueAfter(int launches)
{
    constexpr int first = 4; // the rhythm begins after these
    const int rhythm = Remote::AskAfterLaunches.Value();
    // A rhythm of zero or less switches this off, and is tested first because a remainder by zero
    // is undefined. With a rhythm of 3 it's true after 7, 10 and 13 launches. Launch 4 would
    // divide evenly too, so the comparison with first rules it out.
    return rhythm > 0 && launches > first && (launches - first) % rhythm == 0;
}

void ReviewPrompt::Ask(ReviewSource source)
{
    auto& statistics = core::Get<services::PlayStatistics>();
    if (statistics.Model().timesRequestedReview > Remote::MaximumAskForReviewTimes.Value()) {
        return;
    }
    if (HasRated() || HasJustRefused()) {
        statistics.AskForReview(); // it counts all the same
    } else {
        // ForceAsk does its own counting, so a count here would add the request twice.
        ForceAsk(source);
    }
}

void ReviewPrompt::ForceAsk(ReviewSource source)
{
    // Stands before the count, so that a request that can't be shown isn't counted.
    if (ProductLinks::Get().reviews.empty()) {
        return;
    }
    core::Get<services::PlayStatistics>().AskForReview();
    if (source == ReviewSource::Settings) {
        Show(source); // the player wanted it
    } else {
        QuietMoments::Await([source] { Show(source); });
    }
}

} // namespace ui
