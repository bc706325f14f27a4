#pragma once

namespace services {

struct AnalyticsEvent;

/// Adds the event to events.jsonl in the player's data folder, a line of JSON each. Nothing leaves the
/// machine.
void WriteToEventFile(const AnalyticsEvent& event);

} // namespace services
