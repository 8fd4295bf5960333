#pragma once

#include "game/analytics/AnalyticsSink.h"

#include <memory>

namespace app {

/// Stands in for an analytics service: a line for each event in NAME.log in the player's folder.
/// At `limit` bytes the file becomes NAME.old.log, over the one before. Nothing leaves the machine.
std::unique_ptr<game::AnalyticsSink> MakeAnalyticsFile(std::string name, size_t limit = size_t{256} * 1024);

} // namespace app
