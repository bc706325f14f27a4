#include "engine/scene/now.h"
#include "game/migration/steps.h"
#include "services/play_statistics.h"

#include <algorithm>

namespace game::Migration {

namespace {

using core::Floor;
using core::GameInfoModel;
using core::GameSaveModel;
using core::ObjectiveStateEnum;

/// Old saves don't date the last visit: there, a hangar that nobody has entered yet has this level.
constexpr int NeverEntered = -1;

void StartLaunch(GameInfoModel& hangar)
{
    hangar.currentObjective = std::make_shared<core::MainObjective>(core::MainObjective{
        .goal = foundation::Number::Infinity, .state = ObjectiveStateEnum::RocketLaunchObjectiveState});
}

void HangarTo_1_20_0(GameSaveModel&, GameInfoModel& hangar)
{
    constexpr auto fuelling = static_cast<ObjectiveStateEnum>(1); // no longer a part of a mission
    if (hangar.currentObjective->state == fuelling) {
        StartLaunch(hangar);
    }
}

void HangarTo_1_22_0(GameSaveModel&, GameInfoModel& hangar)
{
    if (hangar.HasVisitedHangar() || hangar.level != NeverEntered) {
        for (size_t i = 0; i + 2 < hangar.floors.size(); ++i) {
            hangar.floors[i]->locked = false;
        }
        hangar.elevator->locked = false;
        hangar.deliver->locked = false;
    }
    hangar.elevator->workers.clear();
    hangar.deliver->workers.clear();
    for (const auto& floor : hangar.floors) {
        floor->workers.clear();
    }
}

void HangarTo_1_23_0(GameSaveModel& save, GameInfoModel& hangar)
{
    long long researches = 0;
    for (const auto& research : hangar.hangarResearches.researches) {
        researches += Count(research->currentResearchAmount);
    }
    long long levels = 0;
    const auto countLevel = [&levels](const Floor& floor) {
        levels += floor.locked ? 0 : Count(floor.level);
    };
    countLevel(*hangar.elevator);
    countLevel(*hangar.deliver);
    for (const auto& floor : hangar.floors) {
        countLevel(*floor);
    }
    core::AnalyticsModel& statistics = save.analyticsModel;
    statistics.researchesBought = Saturated(statistics.researchesBought + researches);
    statistics.workstationLevelSum = Saturated(statistics.workstationLevelSum + levels);

    std::erase_if(hangar.hangarResearches.researches, [](const auto& research) {
        const int id = static_cast<int>(research->researchId);
        return id >= 6 && id <= 9; // these no longer exist
    });
}

void HangarTo_1_27_0(GameSaveModel&, GameInfoModel& hangar)
{
    const int state = static_cast<int>(hangar.currentRocketBuildObjective->state);
    if (state == 2 || state == 3) { // no longer parts of the rocket's building
        StartLaunch(hangar);
    }
}

void HangarTo_1_34_2(GameSaveModel&, GameInfoModel& hangar)
{
    if (hangar.level != NeverEntered) {
        hangar.lastVisitedDateUtc = engine::UtcNow();
    }
}

void HangarTo_1_34_3(GameSaveModel&, GameInfoModel& hangar)
{
    if (hangar.level == NeverEntered) {
        hangar.level = GameInfoModel::MinimumLevel;
    }
}

} // namespace

std::vector<core::GameSaveMigrator> HangarSteps()
{
    using core::GameInfoMigrator;
    return {GameInfoMigrator("1.20.0", HangarTo_1_20_0), GameInfoMigrator("1.22.0", HangarTo_1_22_0),
            GameInfoMigrator("1.23.0", HangarTo_1_23_0), GameInfoMigrator("1.27.0", HangarTo_1_27_0),
            GameInfoMigrator("1.34.2", HangarTo_1_34_2), GameInfoMigrator("1.34.3", HangarTo_1_34_3)};
}

} // namespace game::Migration
