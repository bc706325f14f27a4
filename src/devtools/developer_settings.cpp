/*
 * Shows a block of developer controls to users whose id is in a remotely configured list, and
 * connects the controls to the shared options by name. OnCreate installs the handlers once;
 * OnEnable decides on visibility and sets the switch to the state in force. The options named here
 * must exist, because FindOption throws on an unknown name.
 */
#include "devtools/developer_settings.h"

#include "core/by_type.h"
#include "devtools/developer_panel.h"
#include "devtools/options.h"
#include "engine/ui/registry.h"
#include "services/remote_config/remote_config_object.h"
#include "services/user.h"
#include "ui/audio/sound_effects_manager.h"

#include <algorithm>
#include <string>
#include <vector>

namespace devtools {

REGISTER_COMPONENT(DeveloperSettings);

namespace {

struct DeveloperIdList {
    std::vector<std::string> developerIds;

    static void Describe(auto& self, auto& fields) { fields("developerIds", self.developerIds); }
};

services::RemoteConfigObject<DeveloperIdList> developers{"developerIds"};

bool IsDeveloper()
{
    const auto* user = core::Find<services::User>();
    // Without a user nobody counts as a developer.
    return user && std::ranges::count(developers.Value().developerIds, user->Id()) > 0;
}

} // namespace

void DeveloperSettings::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Developer", block);
    parts.Bind("Developer/Panel", panel);
    parts.Bind("Staging/Switch", staging);
    parts.Bind("RemoveNoAds", removeNoAds);
    parts.Bind("RemoveBoosts", removeBoosts);
}

void DeveloperSettings::OnCreate()
{
    for (const auto& button : {panel, removeNoAds, removeBoosts}) {
        button->OnClick.Always([] { ui::PlaySound(ui::Sound::BasicClick); });
    }
    panel->OnClick.Always([] { DeveloperPanel::Show(); });
    staging->OnChange.Always([](bool on) {
        // Staging is a number option, so the switch is passed on as the text of a number.
        Apply(FindOption("Staging"), on ? "1" : "0");
        ui::PlaySound(ui::Sound::BasicClick);
    });
    for (const auto& button : {removeNoAds, removeBoosts}) {
        // The name of the button's object is also the name of its option, so renaming the object
        // breaks the button. The name is copied into the handler and looked up at the click.
        button->OnClick.Always([name = button->Owner().Name()] { Apply(FindOption(name), ""); });
    }
}

void DeveloperSettings::OnEnable()
{
    // Asked at each enabling, so a changed list or user takes effect the next time the settings
    // appear.
    block->SetActive(IsDeveloper());
    staging->SetOn(std::get<Number>(FindOption("Staging").kind).get() != 0);
}

} // namespace devtools
