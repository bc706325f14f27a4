#include "screens/settings/privacy_consent_ui.h"

#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "ui/hud/persistent_ui.h"
#include "ui/links/product_links.h"

namespace ui {

REGISTER_COMPONENT(PrivacyConsentUI);

engine::Lock PrivacyConsentUI::Show()
{
    const ProductLinks& links = ProductLinks::Get();
    if (links.privacyPolicy.empty() || links.terms.empty()) {
        return {};
    }
    auto& notice = *PersistentUI::Current()->Find<PrivacyConsentUI>();
    notice.Owner().SetActive(true);
    return notice.wanted.Hold();
}

void PrivacyConsentUI::OnCreate()
{
    const ProductLinks& links = ProductLinks::Get();
    words->SetText(foundation::FormatText(foundation::Translate("Main/privacy_policy_playing_description"),
                                          links.privacyPolicy, links.terms));
    subscriptions += wanted.OnChange().Subscribe([this] { Evaluate(); });
}

void PrivacyConsentUI::OnEnable()
{
    Owner().rect->SetAlpha(0);
    Evaluate(); // a cinematic that hides everything around the map ends the fading, too
}

void PrivacyConsentUI::Evaluate()
{
    fading.Stop();
    fading = Start([this]() -> engine::Routine {
        co_await engine::ui::Fade(Owner().rect, wanted.IsHeld() ? 1 : 0, 0.2);
        Owner().SetActive(wanted.IsHeld());
    });
}

} // namespace ui
