#pragma once

namespace game::GuildConsole {

/// "guild", the only way to the guild's window so far.
void RegisterCommands();

} // namespace game::GuildConsole
