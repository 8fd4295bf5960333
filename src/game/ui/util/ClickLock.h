#pragma once

#include "game/frame/Game.h"

#include <source_location>

namespace game {

namespace UIUtils {

/// Switches all touches on widgets, and the back key, off or on again. Nothing is counted: the last call wins.
void SetClickLock(bool isLock, std::source_location where = std::source_location::current());
bool GetClickLock();

} // namespace UIUtils

/// Keeps the click lock closed for as long as it, or another one, lives. A routine that holds it gives the touches back
/// however it ends.
class TouchLock {
public:
    explicit TouchLock(std::source_location where = std::source_location::current());
    ~TouchLock();
    TouchLock(const TouchLock&) = delete;
    TouchLock& operator=(const TouchLock&) = delete;

private:
    static inline int sHeld = 0;
};

} // namespace game
