#pragma once

#include "game/ui/Shortcuts.h"

namespace game::UIUtils {

/// The one place that knows how each screen is opened, and which gate it is behind. It answers
/// `UIServices::OpenShortcut`.
void ShortcutsUI(Shortcuts target);
/// For a cell of the tables: the member's name, in its own case, or its number. Any other text does nothing.
void ShortcutsUI(std::string_view name);

/// The toast that tells at which stage the features behind the progress gate open.
void ShowActiveExplain();

} // namespace game::UIUtils
