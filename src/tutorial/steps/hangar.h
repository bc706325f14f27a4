#pragma once

#include "foundation/number/number.h"
#include "tutorial/guide.h"

#include <functional>
#include <string>

namespace production {
class BaseWorkArea;
class Mission;
} // namespace production

namespace ui {
class CommandTableTab;
class CommandTableUI;
class WorkAreaUI;
} // namespace ui

// What steps ask of the hangar on screen, and do there.
namespace tutorial {

/// A question about the running mission; the answer is no while there is none.
Guide::Condition InMission(std::function<bool(const production::Mission&)> ask);
int RocketsLaunched();
/// What floats over the work area; none while the hangar has no buttons.
ui::WorkAreaUI* ButtonOf(const production::BaseWorkArea& area);

/// Lets the camera glide to a work area, or to the payload on top.
void LookAt(const production::BaseWorkArea& area);
void LookAtTop();
/// The display on the tower that leads to them; it hangs lower than the top of a tower yet to be built.
void LookAtBatteries();

/// The rocket still lacks its payload.
bool IsPayloadOpen(const production::Mission& mission);
bool CanPayPayload(const production::Mission& mission);
/// Shows what to save for, then where to buy it, and says the line with whichever comes first. Ends too when
/// the player has spent it on something else.
engine::Routine LeadToPayload(Guide& guide, std::string term);

bool IsReadyToLaunch(const production::Mission& mission);
/// It is, and nothing but perhaps a crew's panel lies over the hangar.
bool CanLaunch();
/// Shows where, and the way out of a panel that was left open before it.
engine::Routine LeadToLaunch(Guide& guide, std::string term, Guide::Condition isAway);

/// After a moment to look around on a tab's page, shows the way out.
engine::Routine LeadBack(Guide& guide, ui::CommandTableTab& (ui::CommandTableUI::*tab)() const,
                         std::string name);

/// Puts a few loads before the crew, so that the player sees at once what he has hired.
void Stock(production::BaseWorkArea& area);
/// Gives what the hangar's wallet lacks of an amount; once in the step, whatever becomes of the money. Leaves
/// the step at that substep.
void TopUp(Guide& guide, const foundation::Number& amount, int substep = 1);

} // namespace tutorial
