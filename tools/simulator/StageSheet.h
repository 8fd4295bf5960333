#pragma once

#include "engine/core/Result.h"
#include "engine/render/Image.h"

#include <map>

namespace simulator {

/// Each stage as it begins, with its caption below it. By stage index.
engine::Result<engine::Image> DrawStageSheet(const std::map<int, std::string>& captions);

} // namespace simulator
