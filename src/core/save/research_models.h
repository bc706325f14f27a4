#pragma once

#include "core/save/record_list.h"
#include "core/types/hangar_id.h"

#include <span>

namespace core {

// The numbers are those of saves and of the research table.
enum class ResearchId {
    Teamwork = 0,
    Logistics = 1,
    WorkSync = 2,
    BetterTools = 3,
    SprintSessions = 4,
    WeightCapacity = 5,
    ProjectOptimization = 10,
    CrunchHours = 11,
    CheaperMaterials = 14,
    Sponsoring = 15,
    DogTricks = 16,
    DogTreats = 17,
    OfflineEfficiency = 18,
    HighTorque = 19
};

enum class ResearchType { Local, Global };

struct ActiveResearchModel {
    ResearchId researchId = ResearchId::Teamwork;
    int currentResearchAmount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("researchId", self.researchId);
        fields("currentResearchAmount", self.currentResearchAmount);
    }
};

/// From which hangar on a research is available.
struct ResearchUnlock {
    ResearchId id;
    HangarId unlockAt;
};

/// The levels of the researches that have become available: the whole game's, or one hangar's own.
struct ResearchListModel {
    RecordList<ActiveResearchModel> researches;

    /// Adds what the game's highest hangar has made available. Nothing is ever taken away.
    void LoadResearches(std::span<const ResearchUnlock> rows, HangarId highestHangar);
};

struct GlobalResearchModel : ResearchListModel {
    static void Describe(auto& self, auto& fields) { fields("globalResearches", self.researches); }
};

struct HangarResearchModel : ResearchListModel {
    static void Describe(auto& self, auto& fields) { fields("hangarResearches", self.researches); }
};

} // namespace core
