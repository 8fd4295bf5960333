#include "game/frame/developer/spare/StageSceneConsole.h"

#include "game/frame/developer/ConsoleManager.h"

namespace game::StageSceneConsole {
namespace {

/// "turn count state"
constexpr const char* MOVETURN_COUNT_STATE = "턴카운트상태";

std::string MoveTurnCount(Console::Arguments arguments) {
    if (arguments.empty()) return ConsoleManager::Instance()->Initialize().Help(MOVETURN_COUNT_STATE);
    const bool active = ToInt(arguments[0]) != 0;
    // "Switches the counting of moves on", or "off".
    return ToColorTag(active ? "이동 턴 카운트 상태를 활성시킵니다." : "이동 턴 카운트 상태를 비활성시킵니다.",
                      kConsoleGreen);
}

} // namespace

void RegisterCommands() {
    ConsoleManager::Instance()->Initialize().Register({
        .keyword = MOVETURN_COUNT_STATE,
        // "Controls the counting of moves."
        .description = "이동 턴 카운트 상태를 제어한다.",
        // "1: on, 0: off"
        .usage = "1:활성 상태, 0:비활성 상태",
        .callback = MoveTurnCount,
    });
}

void UnRegisterCommands() {
    ConsoleManager::Unregister(MOVETURN_COUNT_STATE);
}

} // namespace game::StageSceneConsole
