#pragma once

#include "engine/app/options.h"
#include "engine/base/event.h"

namespace services {
class ReminderManager;
}

namespace game {

/// Lets the features remind the player while he is away, in the order of their importance.
engine::Subscriptions StartReminders(services::ReminderManager& reminders);

/// `cobaltline --reminders [--since MINUTES]`: tells what is due, or only what became due since then. It only
/// reads, so that it can run beside the game. Returns the exit code.
int TellReminders(const engine::Options& options);

} // namespace game
