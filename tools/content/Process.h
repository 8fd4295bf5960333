#pragma once

#include "engine/core/Result.h"

#include <string>
#include <vector>

namespace content {

using Words = std::vector<std::string>;

/// Runs a program, the first word, and waits. No shell sees the words. Answers all that the program printed;
/// when it fails, the reason is the first line of that.
engine::Result<std::string> RunProgram(const Words& command);

} // namespace content
