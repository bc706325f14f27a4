#pragma once

namespace engine {

/// Has the crash reporter write when the program fails, until it ends.
void WatchForCrashes();

/// A second run with this option and a report's file finishes that report: the one that has crashed can't.
constexpr const char* FinishReportOption = "--finish-crash-report";

} // namespace engine
