/*
 * Locks the touch router and, outside production, logs who did so. The scoped locks share a count,
 * and the last one to go unlocks.
 */
#include "game/ui/util/ClickLock.h"

#include "engine/ui/TouchRouter.h"
#include "game/frame/DLogger.h"
#include "game/frame/GameConfiguration.h"

namespace game {

void UIUtils::SetClickLock(bool isLock, std::source_location where) {
    if (isLock && !GameConfiguration::IsProductionEnv())
        DLogger::Log("The click lock is held by {0}", where.function_name());
    TouchRouter::Get().SetLocked(isLock);
}

bool UIUtils::GetClickLock() {
    return TouchRouter::Get().IsLocked();
}

// Passes its caller on, so the log names that and not this constructor.
TouchLock::TouchLock(std::source_location where) {
    ++sHeld;
    UIUtils::SetClickLock(true, where);
}

TouchLock::~TouchLock() {
    if (--sHeld == 0) UIUtils::SetClickLock(false);
}

} // namespace game
