#include "economy/tables/mission_overrides.h"

#include "engine/base/log.h"

#include <cmath>
#include <stdexcept>

namespace economy {

namespace {

bool Names(const std::string& text, core::HangarId hangar)
{
    try {
        return core::HangarId(text) == hangar;
    } catch (const std::invalid_argument& error) {
        engine::Log::Error("[Balance] A remote entry is ignored: {}", error.what());
        return false;
    }
}

} // namespace

const MissionOverride* BalanceOverrideRemoteConfig::Find(core::HangarId hangar, int mission) const
{
    for (const MissionOverride& entry : entries) {
        // A goal of nothing would end the mission at once.
        const bool isSound =
            entry.goal > 0 && std::isfinite(entry.goal) && entry.payload >= 0 && std::isfinite(entry.payload);
        if (entry.mission == mission && isSound && Names(entry.hangar, hangar)) {
            return &entry;
        }
    }
    return nullptr;
}

const HangarGoalMultiplier* GameBalanceRemoteConfig::Find(core::HangarId hangar) const
{
    for (const HangarGoalMultiplier& entry : entries) {
        if (entry.goalMultiplier > 0 && std::isfinite(entry.goalMultiplier) &&
            Names(entry.hangarId, hangar)) {
            return &entry;
        }
    }
    return nullptr;
}

} // namespace economy
