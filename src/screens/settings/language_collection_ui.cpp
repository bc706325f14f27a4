#include "screens/settings/language_collection_ui.h"

#include "core/by_type.h"
#include "engine/ui/button.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "engine/ui/text.h"
#include "foundation/settings/game_settings.h"
#include "foundation/text/localization.h"
#include "ui/popups/popup_manager.h"

namespace ui {

REGISTER_COMPONENT(LanguageCollectionUI);

using foundation::Translate;

void LanguageCollectionUI::OnCreate()
{
    for (const foundation::Language& language : foundation::Localization::Languages()) {
        engine::Object& entry = engine::ui::Templates::Make("widgets/LanguageEntry", list.Get());
        entry.Find<engine::ui::Text>()->SetText(language.name);
        if (language.code == foundation::Localization::CurrentLanguage()) {
            engine::ui::ApplyStyle(entry, "yellow");
        }
        entry.Get<engine::ui::Button>()->OnClick.Always([this, code = language.code] { Choose(code); });
    }
}

void LanguageCollectionUI::Choose(const std::string& code)
{
    PopupManager::DisplayConfirmation(
        Translate("Main/generic_attention"), Translate("Main/language_confirmation_description"),
        {Translate("Main/generic_confirm"),
         [code] { core::Get<foundation::GameSettings>().ChangeLanguage(code); }},
        {Translate("Main/generic_cancel")}, PopupManager::AboveEverything);
}

} // namespace ui
