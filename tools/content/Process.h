#pragma once

#include "engine/core/Result.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

namespace content {

using Words = std::vector<std::string>;
/// Answers the next bytes for a program to read, and none at their end.
using Feed = std::function<std::span<const std::byte>()>;

/// Runs a program, the first word, and waits. No shell sees the words. Answers all that the program printed;
/// when it fails, the reason is the first line of that. One that is fed must print little until it has read all.
engine::Result<std::string> RunProgram(const Words& command, const Feed& feed = {});

} // namespace content
