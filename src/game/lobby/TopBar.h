#pragma once

#include <span>

namespace game::UIUtils {

/// Shows the top bar with the slots whose flag is 1. It answers `UIServices::ShowTopBar`.
void CreateTopWidgetUI(std::span<const int> switchData, bool isLobby);

} // namespace game::UIUtils
