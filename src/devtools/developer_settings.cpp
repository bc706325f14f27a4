#include "devtools/developer_settings.h"

#include "core/by_type.h"
#include "devtools/developer_panel.h"
#include "engine/ui/registry.h"
#include "services/remote_config/remote_config_object.h"
#include "services/user.h"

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
    return user && std::ranges::count(developers.Value().developerIds, user->Id()) > 0;
}

} // namespace

void DeveloperSettings::OnCreate()
{
    button->OnClick.Always([] { DeveloperPanel::Show(); });
}

void DeveloperSettings::OnEnable()
{
    button->Owner().SetActive(IsDeveloper());
}

} // namespace devtools
