#pragma once

// A task file is a JSON list: [{"CurrentProperty": {"mStageStepRange": [10041, 10050], "mBot": "GoalSeeker"}}].

#include "engine/core/Files.h"
#include "simulator/tasks/Settings.h"

namespace simulator {

/// A failure names file and reason.
Result<std::vector<PuzzleSimulateProperty>> ReadTaskFile(const Path& file);
Result<> WriteTaskFile(const Path& file, std::span<const PuzzleSimulateProperty> tasks);

/// Beside "NAME_task.json" stands "NAME_conf.json". Without one, `config` stays as it is.
Result<> ReadConfigBeside(const Path& taskFile, PuzzleSimulatorConfig& config);
Result<> WriteConfigBeside(const Path& taskFile, const PuzzleSimulatorConfig& config);

} // namespace simulator
