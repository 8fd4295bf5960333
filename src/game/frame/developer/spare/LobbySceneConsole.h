#pragma once

#include <functional>

/// The console's commands while the lobby is open.
namespace game::LobbySceneConsole {

/// `maxStageLevel` answers 0 while the tables are not loaded.
void RegisterCommands(std::function<int()> maxStageLevel);
void UnRegisterCommands();

} // namespace game::LobbySceneConsole
