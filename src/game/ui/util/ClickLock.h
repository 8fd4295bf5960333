#pragma once

#include "engine/core/Ref.h"
#include "game/frame/Game.h"

#include <source_location>

namespace game::UIUtils {

/// Switches all touches on widgets, and the back key, off or on again. Nothing is counted: the last call wins.
/// The lock opens by itself once the caller that closed it is gone or, being a component, has ceased to run.
void SetClickLock(bool isLock, Referable& caller, std::source_location where = std::source_location::current());
bool GetClickLock();
/// Looks for the holder now, which otherwise happens once a tick: a window may be back before that.
void OpenAbandonedClickLock();

} // namespace game::UIUtils
