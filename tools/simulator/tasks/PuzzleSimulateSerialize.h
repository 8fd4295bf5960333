#pragma once

// The CSV file of one stage: "Raw(10041) 2027-05-01 13;05;09.csv".

#include "engine/core/Files.h"
#include "simulator/tasks/PuzzleSimulateAnalytics.h"
#include "simulator/tasks/Settings.h"

namespace simulator::PuzzleSimulateSerialize {

/// Makes the folder, and tries whether it can be written to. Ask before a run, not after it.
Result<> CheckFolder(const Path& folder);

std::string CsvOf(const PuzzleSimulateAnalytics& stage, LogForamtType format);
/// It replaces no other file. If it can't be written, the lines go to the log, so that no finished play is lost.
Result<Path> OnSerialize(const PuzzleSimulateAnalytics& stage, const PuzzleSimulatorConfig& config);

} // namespace simulator::PuzzleSimulateSerialize
