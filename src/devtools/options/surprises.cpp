#include "boosts/gifts/gift_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "boosts/pickups/pickups.h"
#include "core/game_info.h"
#include "core/session.h"
#include "devtools/options/groups.h"
#include "foundation/data/enum.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"

#include <fmt/format.h>

#include <stdexcept>

namespace devtools {

namespace {

// In the hangar on screen, where chance never puts one.
void StartIncident(const std::string& name)
{
    boosts::IncidentKind kind{};
    if (!foundation::TryParseEnum(name, kind)) {
        throw std::invalid_argument(fmt::format("there is no incident \"{}\"", name));
    }
    core::GameInfo& here = core::HangarSession::Current()->Info();
    auto& incidents = core::Get<boosts::IncidentManager>();
    if (!incidents.BreakOut(here, kind)) {
        throw std::logic_error("there is one already, or nobody who could work");
    }
}

void DropPickups(int count)
{
    production::Mission& mission = core::Get<production::Mission>();
    for (int i = 0; i < count; ++i) {
        const production::BaseWorkArea& floor =
            *mission.engineers[static_cast<std::size_t>(i) % mission.engineers.size()];
        if (!floor.Workers().empty()) {
            mission.Owner().Get<boosts::Pickups>()->Drop(*floor.Workers().front(), foundation::Number(1000));
        }
    }
}

} // namespace

OptionGroup Groups::Surprises()
{
    return {"Surprises",
            {{"StartIncident", Text{"Fire|Party|ElectricalSurge|BrokenElevator|Gravity", StartIncident}},
             {"TriggerDynamicEvent", [] { core::Get<boosts::IncidentManager>().BreakOutEverywhere(); }},
             {"DropPickups", Times(DropPickups)},
             // The saucer, while the map is open.
             {"BringGift", [] { core::Get<boosts::GiftManager>().BringNow(); }}}};
}

} // namespace devtools
