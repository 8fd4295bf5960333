#pragma once

#include "game/frame/Game.h"

#include <exception>
#include <string>

namespace engine {
class SceneObject;
}

namespace game::DLogger {

/// The function so many calls above the caller, which is 0; empty if the stack is not that deep. One that the program
/// doesn't export is given as "program+0x1a2b", which addr2line turns into its name.
std::string GetCallStackTrace(int stack);
/// The function five calls above the caller.
std::string CallStackFuncName();

/// Logs the exception with the name of the object that it concerns.
void Exception(const std::exception& exception, const SceneObject& context);

} // namespace game::DLogger
