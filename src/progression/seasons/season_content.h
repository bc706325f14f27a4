#pragma once

#include "core/save/reward_models.h"
#include "economy/game_context.h"
#include "economy/tables/database_assets.h"

#include <string>
#include <vector>

namespace progression {

/// A prize for those who have the season's pass.
struct PassPrize : core::GenericRewardModel {
    bool storeFrontPrize = false; // shown where the pass is sold

    static void Describe(auto& self, auto& fields)
    {
        GenericRewardModel::Describe(self, fields);
        fields("storeFrontPrize", self.storeFrontPrize);
    }
};

/// The two tracks beside a hangar's rocket: a prize for each floor, from below, and one for the payload.
struct SeasonTrack {
    std::string hangarId;
    std::string payload; // the picture of what the rocket carries
    std::vector<core::GenericRewardModel> freeTier;
    std::vector<PassPrize> passTier;

    static void Describe(auto& self, auto& fields)
    {
        fields("hangarId", self.hangarId);
        fields("payload", self.payload);
        fields("freeTier", self.freeTier);
        fields("passTier", self.passTier);
    }
};

/// What tells one season from the others: its folder in assets/seasons, and the pictures and models whose
/// names begin with its name.
class SeasonContent {
public:
    /// Throws std::runtime_error when this version of the game doesn't have it whole.
    explicit SeasonContent(const std::string& name);

    const economy::DatabaseAssetCollection& Tables() const { return tables; }
    const economy::SeasonLook& Look() const { return look; }
    /// None for a hangar that isn't the season's.
    const SeasonTrack* Track(core::HangarId hangar) const;
    /// What the pass is sold with.
    std::vector<core::GenericRewardModel> StoreFrontPrizes() const;

private:
    economy::DatabaseAssetCollection tables;
    std::vector<SeasonTrack> tracks;
    economy::SeasonLook look;
};

} // namespace progression
