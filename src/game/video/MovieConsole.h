#pragma once

/// The console's commands "opening" and "episode". Nothing else starts those films so far.
namespace game::MovieConsole {

void RegisterCommands();

} // namespace game::MovieConsole
