#include "game/frame/developer/spare/LobbySceneConsole.h"

#include "game/frame/developer/ConsoleManager.h"

namespace game::LobbySceneConsole {
namespace {

/// "stage level"
constexpr const char* CHANGE_STAGE_LEVEL = "스테이지레벨";

std::string ChangeStageLevel(Console::Arguments arguments, int maxLevel) {
    std::string help = ConsoleManager::Instance()->Initialize().Help(CHANGE_STAGE_LEVEL);
    if (arguments.empty()) return help;

    const int level = ToInt(arguments[0]);
    if (level < 1 || level > maxLevel) {
        // "Input error: the level is outside [{0} ~ {1}]."
        return ToColorTag(Text::Format("입력 오류 : [{0} ~ {1}] 레벨 유효범위 오류\r\n", 0, maxLevel), kConsoleRed) +
               help;
    }
    // "The present stage level was changed to [{0}]."
    return ToColorTag(Text::Format("현재 진행중인 스테이지 레벨이 [{0}]로 변경됨.", level), kConsoleGreen);
}

} // namespace

void RegisterCommands(std::function<int()> maxStageLevel) {
    ConsoleManager::Instance()->Initialize().Register({
        .keyword = CHANGE_STAGE_LEVEL,
        // "Changes the present stage level."
        .description = "현재 진행중인 스테이지 레벨을 변경한다.",
        // "stage level [level<required>]"
        .usage = "스테이지레벨 [레벨<필수>]",
        .callback = [=](Console::Arguments arguments) { return ChangeStageLevel(arguments, maxStageLevel()); },
    });
}

void UnRegisterCommands() {
    ConsoleManager::Unregister(CHANGE_STAGE_LEVEL);
}

} // namespace game::LobbySceneConsole
