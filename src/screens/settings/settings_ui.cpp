/*
 * Runs the settings screen: a language button, a set of links and a text that identifies the game
 * and the player. The HUD's settings button opens it once Connect has run, and OnCreate wires the
 * buttons. Whenever the screen is enabled it works out again which links have something behind
 * them and writes the version text, which also follows changes of the user's state. Wiring and
 * showing the links both walk the same table.
 */
#include "screens/settings/settings_ui.h"

#include "core/by_type.h"
#include "engine/app/notifications.h"
#include "engine/app/open_url.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/version/application_version.h"
#include "foundation/version/version_info.h"
#include "screens/achievements/achievements_ui.h"
#include "screens/cloud_save/cloud_save_ui.h"
#include "screens/friends/friends_ui.h"
#include "screens/hud/header_button.h"
#include "screens/review/review_prompt.h"
#include "screens/settings/language_collection_ui.h"
#include "services/ads/ad_manager.h"
#include "services/cloud/cloud_save.h"
#include "services/user.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/links/product_links.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(SettingsUI);

using foundation::FormatText;
using foundation::Translate;

namespace {

/// A button that is there only while something is behind it.
struct Link {
    const char* name;
    bool (*isThere)();
    void (*follow)();
    bool closesSettings = false;
};
// Each name is also that of a child under Links, where OnCreate expects a button, so a new row
// here needs such a child in the layout.
constexpr Link Links[] = {
    {"Achievements", [] { return true; }, [] { PersistentUI::Current()->Find<AchievementsUI>()->Open(); }},
    {"CloudSave", [] { return core::Find<services::CloudSave>() != nullptr; },
     [] { PersistentUI::Current()->Find<CloudSaveUI>()->Open(); }},
    {"Friends", FriendsUI::CanMeet, [] { PersistentUI::Current()->Find<FriendsUI>()->Open(); }},
    {"Feedback", [] { return !ProductLinks::Get().supportAddress.empty(); },
     [] { engine::OpenUrl(FeedbackMail(ProductLinks::Get().supportAddress)); }},
    {"Review", [] { return !ProductLinks::Get().reviews.empty(); },
     [] { ReviewPrompt::ForceAsk(ReviewSource::Settings); }, true},
    {"Privacy", [] { return !ProductLinks::Get().privacyPolicy.empty(); },
     [] { engine::OpenUrl(ProductLinks::Get().privacyPolicy); }, true},
    {"Terms", [] { return !ProductLinks::Get().terms.empty(); },
     [] { engine::OpenUrl(ProductLinks::Get().terms); }, true},
    {"AdPrivacy", [] { return core::Get<services::AdManager>().IsGDPRGeography(); },
     [] { core::Get<services::AdManager>().ShowPrivacySettings(); }},
};

} // namespace

void SettingsUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Close", closeButton);
    parts.Bind("Language", languageButton);
    parts.Bind("Language/Name", language);
    parts.Bind("Version", version);
    parts.Bind("Links", links);
    parts.Bind("Notifications", reminders);
}

void SettingsUI::Connect(PersistentUI& hud)
{
    hud.Find<OpenSettingsButton>()->SetScreen([this] { Open(); });
}

void SettingsUI::OnCreate()
{
    closeButton->OnClick.Always([this] { Close(); });
    // The reminders part is hidden where the engine can't notify.
    reminders->SetActive(engine::CanNotify());
    languageButton->OnClick.Always([] { PersistentUI::Current()->Find<LanguageCollectionUI>()->Open(); });
    // A new language builds everything anew, this screen too.
    const auto& languages = foundation::Localization::Languages();
    const auto current = std::ranges::find(languages, foundation::Localization::CurrentLanguage(),
                                           &foundation::Language::code);
    // A current code that isn't in the list leaves the name blank.
    language->SetText(current != languages.end() ? current->name : "");
    for (const Link& link : Links) {
        // The row is captured by reference, which still holds after the loop because the table has
        // static lifetime.
        links->Child(link.name)->Get<engine::ui::Button>()->OnClick.Always([this, &link] {
            PlaySound(Sound::BasicClick);
            // Closing comes before following, so the screen has been told to go by the time the
            // prompt or page is asked for.
            if (link.closesSettings) {
                Close();
            }
            link.follow();
        });
    }
    // The id in the text depends on being signed in. The new state is ignored here because
    // ShowIdentity reads the current one itself.
    subscriptions += core::Get<services::User>().OnStateChange.Subscribe([this](auto) { ShowIdentity(); });
}

void SettingsUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    ShowLinks();
    ShowIdentity();
}

void SettingsUI::ShowLinks()
{
    bool any = false;
    for (const Link& link : Links) {
        const bool isThere = link.isThere();
        links->Child(link.name)->SetActive(isThere);
        any = any || isThere;
    }
    // Achievements is there in every case, so with this table the container stays on; the test
    // matters once no row is unconditional.
    links->SetActive(any);
}

/// What the support asks for.
void SettingsUI::ShowIdentity()
{
    std::string text =
        FormatText(Translate("Main/settings_version"), foundation::ApplicationVersion().ToString());
    // An empty build number leaves its part out, gap and all.
    if (const std::string build = foundation::VersionInfo::LoadVersionInfo().buildNumber; !build.empty()) {
        text += "  " + FormatText(Translate("Main/settings_build"), build);
    }
    const auto& user = core::Get<services::User>();
    const bool isSignedIn = user.CurrentState() == services::User::State::SignedIn;
    // The id is asked for when the user is signed in; otherwise a dash takes its place, so the
    // line itself stays.
    text += "\n" + FormatText(Translate("Main/settings_id"), isSignedIn ? user.Id() : "-");
    version->SetText(text);
}

} // namespace ui
