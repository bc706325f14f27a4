#include "ui/ads/tracking_popup.h"

#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

namespace ui {

engine::Subscription ExplainTracking(services::AppTrackingTransparencyModel& consent)
{
    return consent.OnPopupShow.Subscribe([&consent] {
        using foundation::Translate;
        const std::string terms = "Generic/ad_tracking_popup_description_";
        std::string text = foundation::FormatText(Translate(terms + "1"), Translate("Main/game_name"));
        for (const char* paragraph : {"6", "7", "9"}) {
            text += "\n\n" + Translate(terms + paragraph);
        }
        QuietMoments::Await([&consent, text, title = Translate(terms + "3")] {
            PopupManager::DisplayAlert(
                title, text, [&consent] { consent.ForceAskForPermission(); }, Translate("Main/generic_ok"),
                PopupManager::AboveEverything);
        });
    });
}

} // namespace ui
