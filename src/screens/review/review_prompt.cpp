#include "screens/review/review_prompt.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/app/open_url.h"
#include "foundation/data/enum.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"
#include "progression/analytics.h"
#include "services/play_statistics.h"
#include "ui/links/product_links.h"
#include "ui/popups/popup_manager.h"

namespace ui {

using foundation::Translate;
namespace Remote = economy::RemoteSettings::Review;

namespace {

constexpr int OverScreens = 20;

void OfferMail()
{
    const std::string& address = ProductLinks::Get().supportAddress;
    if (!address.empty()) {
        PopupManager::DisplayConfirmation(
            Translate("Main/feedback_popup_title"), Translate("Main/feedback_popup_description"), {},
            [address] { engine::OpenUrl(FeedbackMail(address)); }, Translate("Main/generic_no"),
            Translate("Main/generic_yes"), OverScreens);
    }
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
    return rhythm > 0 && launches > first && (launches - first) % rhythm == 0;
}

void ReviewPrompt::Ask(ReviewSource source)
{
    if (core::Get<services::PlayStatistics>().Model().timesRequestedReview <=
        Remote::MaximumAskForReviewTimes.Value()) {
        ForceAsk(source);
    }
}

void ReviewPrompt::ForceAsk(ReviewSource source)
{
    const std::string& address = ProductLinks::Get().reviews;
    if (address.empty()) {
        return;
    }
    core::Get<services::PlayStatistics>().AskForReview();
    const auto report = [name = foundation::EnumName(source)](bool agreed) {
        progression::Analytics::AskForReview(name, agreed);
    };
    PopupManager::DisplayConfirmation(
        Translate("Main/generic_rate_us"), Translate("Main/rate_us_popup_description"),
        [report] {
            report(false);
            OfferMail();
        },
        [report, address] {
            report(true);
            engine::OpenUrl(address);
        },
        Translate("Main/generic_no"), Translate("Main/generic_yes"), OverScreens);
}

} // namespace ui
