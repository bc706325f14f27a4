#pragma once

#include "core/types/hangar_id.h"
#include "progression/counters/deeds.h"

#include <span>
#include <string>

namespace progression {

// The numbers are those under which a server knows them.
enum class AchievementId {
    ReachMars,
    ReachAlphaStation,
    ReachGanymede,
    ReachSaturn,
    ReachEnceladus,
    ReachNeptune,
    LaunchFirstRocket,
    Launch10Rockets,
    Launch25Rockets,
    Launch50Rockets,
    Launch100Rockets,
    Launch200Rockets,
    HaveLifetimeProfitsOf1ab,
    HaveLifetimeProfitsOf1ad,
    HaveLifetimeProfitsOf1af,
    HaveLifetimeProfitsOf1ah,
    Have3LeadersAtLevel3,
    Have2LeadersAtLevel5,
    Have1LeadersAtLevel10,
    Buy50Researches, // the four were named for larger numbers than they ask for
    Buy100Researches,
    Buy200Researches,
    Buy400Researches,
    ReachLevel100Platform,
    ReachLevel300Platform,
    ReachLevel500Platform,
    ReachLevel1000Platform,
    ReachLevel100Elevator,
    ReachLevel300Elevator,
    ReachLevel500Elevator,
    ReachLevel1000Elevator,
    ReachLevel100Deliverer,
    ReachLevel300Deliverer,
    ReachLevel500Deliverer,
    ReachLevel1000Deliverer,
    HelpLaunch50Times,
    LaunchRocketWith14Floors,
    Collect999DroppedItems,
    FailToHelpLaunch25Times,
    ReachMoon,
    ReachSpaceStation,
    ReachCeres,
    ReachEuropa,
    ReachDinerStation,
    ReachTitan,
    ReachTriton,
    ReachHaumea
};

/// A goal for the whole game. How far the player is follows from his save alone.
struct Achievement {
    AchievementId id;
    Deed deed; ///< after which he may have reached it
    int (*progress)(const Achievement&);
    int goal;
    std::string_view term; ///< with {0} for the goal
    int level = 0;         ///< of leaders
    core::HangarId hangar{};
    bool isSecret = false;      ///< not told before it is reached
    std::string_view picture{}; ///< of what it is about; without one that is a place

    bool IsReached() const { return progress(*this) >= goal; }
    /// In the player's language.
    std::string Name() const;
    /// How far the player is, as "3 / 10".
    std::string Standing() const;
};

/// In the order in which players see them.
std::span<const Achievement> Achievements();

} // namespace progression
