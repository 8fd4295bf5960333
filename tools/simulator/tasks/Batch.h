#pragma once

#include "engine/core/Files.h"
#include "simulator/tasks/Settings.h"

namespace simulator {

/// Plays a task file without a screen, on all cores, and writes a CSV file for each stage into `logs`. A stage that
/// fails is logged and passed over; the result then fails at the end. `showProgress` gets a bar to show.
Result<> RunTaskFile(const Path& tasks, const Path& logs, uint64_t seed,
                     const std::function<void(std::string_view)>& showProgress);

} // namespace simulator
