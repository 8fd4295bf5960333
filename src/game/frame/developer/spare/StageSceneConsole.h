#pragma once

/// The console's commands while a stage is open.
namespace game::StageSceneConsole {

void RegisterCommands();
void UnRegisterCommands();

} // namespace game::StageSceneConsole
