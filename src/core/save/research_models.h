#pragma once

#include "core/save/record_list.h"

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

/// The levels of the researches that have become available: the whole game's, or one hangar's own.
struct ResearchListModel {
    RecordList<ActiveResearchModel> researches;
};

struct GlobalResearchModel : ResearchListModel {
    static void Describe(auto& self, auto& fields) { fields("globalResearches", self.researches); }
};

struct HangarResearchModel : ResearchListModel {
    static void Describe(auto& self, auto& fields) { fields("hangarResearches", self.researches); }
};

} // namespace core
