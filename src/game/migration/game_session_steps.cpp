#include "game/migration/letters.h"
#include "game/migration/steps.h"

#include <algorithm>
#include <span>

namespace game::Migration {

namespace {

using core::ActiveResearchModel;
using core::GameSaveModel;
using core::ResearchId;
using core::TutorialStepId;
using foundation::Number;
using foundation::SemanticVersion;

// Researches that no longer exist.
constexpr int RemovedResearches[] = {12, 13};

struct LevelCost {
    int level;
    int cost;
};

std::span<const LevelCost> RefundTable(const ActiveResearchModel& research)
{
    static constexpr LevelCost projectOptimization[] = {{6, 700}, {7, 825}, {8, 950}, {9, 1075}, {10, 1200}};
    static constexpr LevelCost crunchHours[] = {{6, 690}, {7, 810}, {8, 930}, {9, 1050}, {10, 1170}};
    static constexpr LevelCost removed[] = {{1, 150}, {2, 240}, {3, 330}, {4, 420}, {5, 510}};
    if (research.researchId == ResearchId::ProjectOptimization) {
        return projectOptimization;
    }
    if (research.researchId == ResearchId::CrunchHours) {
        return crunchHours;
    }
    return std::ranges::count(RemovedResearches, static_cast<int>(research.researchId)) > 0
               ? removed
               : std::span<const LevelCost>();
}

void AddCompletedSteps(GameSaveModel& save, std::initializer_list<TutorialStepId> steps)
{
    for (const TutorialStepId step : steps) {
        save.gameSessionModel.tutorial.dynamicSequence.steps.push_back(
            std::make_shared<core::DynamicSequenceStepModel>(step, true));
    }
}

void To_1_22_0(GameSaveModel& save)
{
    if (save.gameSessionModel.totalRocketsLaunched == 0) {
        throw core::MigrationAbortAndWipeSaveException(
            save.Version(), SemanticVersion("1.22.0"),
            "User didn't launch any rockets and tutorial has changed.");
    }
}

void To_1_23_0(GameSaveModel& save)
{
    save.CleanVersionHistory();

    auto& researches = save.gameSessionModel.globalResearchModel.researches;
    long long refund = 0;
    for (const auto& research : researches) {
        for (const auto& [level, cost] : RefundTable(*research)) {
            refund += level <= research->currentResearchAmount ? cost : 0;
        }
    }
    std::erase_if(researches, [](const auto& research) {
        return std::ranges::count(RemovedResearches, static_cast<int>(research->researchId)) > 0;
    });
    for (const auto& research : researches) {
        auto& bought = save.analyticsModel.researchesBought;
        bought = Saturated(0LL + bought + Count(research->currentResearchAmount));
    }
    if (refund > 0) {
        Earn(save.playerModel.hardCurrency, Saturated(refund));
        Send({save.id, Saturated(refund), core::CurrencyType::Hard,
              "Dear player,\n\nThe Research Center has been updated and some of the "
              "upgrades were reviewed. Some of the "
              "Global Researches were remodeled, so to compensate your Space Cash "
              "investment, you’re getting a full "
              "refund.\n\nThank you for playing!\nCobaltline Team"});
    }
}

void To_1_23_1(GameSaveModel& save)
{
    constexpr int compensation = 500;
    const auto& researches = save.gameSessionModel.globalResearchModel.researches;
    const auto found = std::ranges::find_if(
        researches, [](const auto& research) { return research->researchId == ResearchId::HighTorque; });
    if (found == researches.end() || (*found)->currentResearchAmount <= 0) {
        return;
    }
    Send({save.id, compensation, core::CurrencyType::Ad,
          "Dear player,\n\n        Due to an issue with the Video Gems researches, you may have spent more "
          "Gems than "
          "needed to unlock the upgrades. For the inconvenience, accept this prize.\n\n        Thank you for "
          "playing!\n        Cobaltline Team"});
    Earn(save.playerModel.adCurrency, compensation);
}

void To_1_29_0(GameSaveModel& save)
{
    core::TutorialModel& tutorial = save.gameSessionModel.tutorial;
    auto main = std::make_shared<core::TutorialSequenceModel>(core::TutorialSequenceId::Main);
    main->lastCompletedStep = static_cast<int>(TutorialStepId::NewPlanetUnlock);
    main->completed = true;
    tutorial.sequences = {std::move(main)};

    tutorial.dynamicSequence.steps.clear();
    AddCompletedSteps(save, {TutorialStepId::EnableElevatorDelivererButtons, TutorialStepId::HelpWithCoreLoop,
                             TutorialStepId::HelpWithBottleneck, TutorialStepId::FirstAdCurrency,
                             TutorialStepId::HelpLaunch, TutorialStepId::MissionCenter,
                             TutorialStepId::UpgradeLeader, TutorialStepId::GearOfFortune,
                             TutorialStepId::ResourceMission, TutorialStepId::ResearchCenter,
                             TutorialStepId::FacebookInvite});

    const Number gift(10, 1);
    save.playerModel.softCurrency.current += gift;
    save.playerModel.softCurrency.totalEarned += gift;
}

void To_1_31_0(GameSaveModel& save)
{
    AddCompletedSteps(save, {TutorialStepId::FirstAdCurrency, TutorialStepId::HelpWithPayload,
                             TutorialStepId::HelpWithElevatorBottleneck,
                             TutorialStepId::HelpWithDelivererBottleneck, TutorialStepId::FirstDynamicEvent,
                             TutorialStepId::NewResearches, TutorialStepId::BatteriesUnused});
    int& count = save.gameSessionModel.instantBoost.totalInteractionCount;
    count = Saturated(count + 1LL);
}

void To_1_32_0(GameSaveModel& save)
{
    core::RandomRewardsModel& rewards = save.gameSessionModel.randomRewards;
    if (rewards.iteration > 0) {
        rewards.totalRewardedCount = Saturated(rewards.totalRewardedCount + 1LL);
    }
}

} // namespace

std::vector<core::GameSaveMigrator> GameSessionSteps()
{
    constexpr auto type = core::MigrationType::GameSession;
    return {{SemanticVersion("1.22.0"), type, To_1_22_0}, {SemanticVersion("1.23.0"), type, To_1_23_0},
            {SemanticVersion("1.23.1"), type, To_1_23_1}, {SemanticVersion("1.29.0"), type, To_1_29_0},
            {SemanticVersion("1.31.0"), type, To_1_31_0}, {SemanticVersion("1.32.0"), type, To_1_32_0}};
}

} // namespace game::Migration
