#pragma once

#include "core/save/boost_models.h"
#include "core/save/known_list.h"
#include "core/save/offer_models.h"
#include "core/save/record_list.h"
#include "core/save/research_models.h"
#include "core/save/tutorial_models.h"
#include "core/save/wallet_models.h"
#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "foundation/version/application_version.h"

#include <vector>

namespace core {

/// What the last mission's end still owes the player.
struct EndGameModel {
    int hardCurrencyEarned = 0;
    bool collectedRewards = true;

    static void Describe(auto& self, auto& fields)
    {
        fields("hardCurrencyEarned", self.hardCurrencyEarned);
        fields("collectedRewards", self.collectedRewards);
    }
};

struct ArtifactResourceProgressModel {
    ArtifactResource id = ArtifactResource::Water;
    int upgradeCount = 0;

    void UpgradeResource(int amount) { upgradeCount += amount; }

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("upgradeCount", self.upgradeCount);
    }
};

/// Always holds every resource, also after a document that lacks some.
struct ArtifactResourceProgressModelCollection {
    KnownList<std::shared_ptr<ArtifactResourceProgressModel>> resources;

    ArtifactResourceProgressModelCollection() { Initialize(); }
    void Initialize();
    ArtifactResourceProgressModel& GetById(ArtifactResource id) const;
    void UpgradeResource(ArtifactResource id, int amount) const { GetById(id).UpgradeResource(amount); }

    static void Describe(auto& self, auto& fields) { fields("resources", self.resources); }
    void AfterRead() { Initialize(); }
    void Mend();
};

/// The state of the game as a whole.
struct GameSessionModel {
    GlobalCurrency globalCurrency;
    int totalRocketsLaunched = 0;
    HangarId currentHangar = HangarId::FirstHangar;
    KnownList<HangarId> availableHangars = {HangarId::FirstHangar};
    RecordList<IncomeBoostActivation> activeIncomeBoosts;
    foundation::SemanticVersion version =
        foundation::ApplicationVersion(); // set through GameSaveModel::SetVersion
    TutorialModel tutorial;
    RandomRewardsModel randomRewards;
    InstantBoostModel instantBoost;
    IncomeBoostRouletteModel boostRouletteModel;
    EndGameModel endGameModel;
    OffersModel offersModel;
    GlobalResearchModel globalResearchModel;
    ArtifactResourceProgressModelCollection artifactResourceProgressModel;
    BoostClockModel boostClock;

    static void Describe(auto& self, auto& fields)
    {
        fields("GlobalCurrency", self.globalCurrency);
        fields("TotalRocketsLaunched", self.totalRocketsLaunched);
        fields("CurrentHangar", self.currentHangar);
        fields("AvailableHangars", self.availableHangars);
        fields("ActiveIncomeBoosts", self.activeIncomeBoosts);
        fields("Version", self.version);
        fields("Tutorial", self.tutorial);
        fields("RandomRewards", self.randomRewards);
        fields("InstantBoost", self.instantBoost);
        fields("BoostRouletteModel", self.boostRouletteModel);
        fields("EndGameModel", self.endGameModel);
        fields("OffersModel", self.offersModel);
        fields("GlobalResearchModel", self.globalResearchModel);
        fields("ArtifactResourceProgressModel", self.artifactResourceProgressModel);
        fields("boostClock", self.boostClock);
    }
    /// Everybody owns the first hangar, and each hangar once; he is in one of them.
    void Mend();
};

} // namespace core
