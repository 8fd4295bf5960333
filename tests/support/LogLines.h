#pragma once

#include "engine/core/Log.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

/// Keeps what is logged for as long as it lives.
class LogLines {
public:
    /// The lines since the last call.
    std::vector<std::string> Take() { return std::exchange(mLines, {}); }

private:
    std::vector<std::string> mLines;
    LogListener mListener{[this](LogLevel, std::string_view line) { mLines.emplace_back(line); }};
};

} // namespace engine
