#include "boosts/incidents/incident_settings.h"

#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "foundation/random/random_provider.h"
#include "services/remote_config/remote_config_object.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace boosts {

namespace {

services::RemoteConfigObject<IncidentSettings> remoteSettings{"dynamicEventsSettings"};

// Faster than that no finger makes up for it.
constexpr float FastestDecay = 5;

void Check(const IncidentKindSettings& kind)
{
    const bool isPlayable = kind.goalMin >= 1 && kind.goalMin <= kind.goalMax && kind.minReward >= 0 &&
                            kind.minReward <= kind.maxReward && kind.progressDecay >= 0 &&
                            kind.progressDecay <= FastestDecay;
    if (!isPlayable) {
        throw std::runtime_error(fmt::format("the numbers of the incident {} don't go together",
                                             foundation::EnumName(kind.eventId)));
    }
    core::HangarId{kind.unlockAt}; // throws as well
}

} // namespace

void IncidentSettings::AfterRead()
{
    std::erase_if(eventSettings, [](const IncidentKindSettings& kind) {
        const bool isKnown = !foundation::EnumName(kind.eventId).empty();
        if (!isKnown) {
            engine::Log::Warning("There is no incident {}", static_cast<int>(kind.eventId));
        }
        return !isKnown;
    });
    if (eventSettings.empty()) {
        throw std::runtime_error("there are no incidents in it");
    }
    std::ranges::for_each(eventSettings, Check);
    if (newEventTimerMin < 0 || newEventTimerMax < newEventTimerMin) {
        throw std::runtime_error("its waits have no length");
    }
}

const IncidentSettings& IncidentSettings::Current()
{
    const IncidentSettings& remote = remoteSettings.Value();
    return remote.eventSettings.empty() ? economy::JsonDatabase<IncidentSettings>() : remote;
}

const IncidentKindSettings* IncidentSettings::Find(IncidentKind kind) const
{
    const auto found = std::ranges::find(eventSettings, kind, &IncidentKindSettings::eventId);
    return found == eventSettings.end() ? nullptr : &*found;
}

const IncidentKindSettings* IncidentSettings::Draw(core::HangarId highest) const
{
    std::vector<const IncidentKindSettings*> known;
    for (const IncidentKindSettings& kind : eventSettings) {
        if (core::HangarId(kind.unlockAt) <= highest) {
            known.push_back(&kind);
        }
    }
    if (known.empty()) {
        return nullptr;
    }
    const int drawn = foundation::RandomProvider::Instance().Range(0, static_cast<int>(known.size()));
    return known[static_cast<std::size_t>(drawn)];
}

} // namespace boosts
