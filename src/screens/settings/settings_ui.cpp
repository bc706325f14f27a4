#include "screens/settings/settings_ui.h"

#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/version/application_version.h"
#include "screens/hud/header_button.h"
#include "screens/settings/language_collection_ui.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(SettingsUI);

void SettingsUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Close", closeButton);
    parts.Bind("Language", languageButton);
    parts.Bind("Language/Name", language);
    parts.Bind("Version", version);
}

void SettingsUI::Connect(PersistentUI& hud)
{
    hud.Find<OpenSettingsButton>()->SetScreen([this] { Open(); });
}

void SettingsUI::OnCreate()
{
    closeButton->OnClick.Always([this] { Close(); });
    languageButton->OnClick.Always([] { PersistentUI::Current()->Find<LanguageCollectionUI>()->Open(); });
    // A new language builds everything anew, this screen too.
    const auto& languages = foundation::Localization::Languages();
    const auto current = std::ranges::find(languages, foundation::Localization::CurrentLanguage(),
                                           &foundation::Language::code);
    language->SetText(current != languages.end() ? current->name : "");
    version->SetText(foundation::FormatText(foundation::Translate("Main/settings_version"),
                                            foundation::ApplicationVersion().ToString()));
}

} // namespace ui
