#pragma once

#include "core/by_type.h"
#include "production/hangar/hangar_manager.h"
#include "progression/seasons/season_manager.h"

namespace progression {

/// Each hangar of a season has one rocket; then the journey goes on.
class SeasonHangarManager final : public production::HangarManager {
protected:
    void GoOn() override { core::Get<SeasonManager>().GoOn(); }
};

} // namespace progression
