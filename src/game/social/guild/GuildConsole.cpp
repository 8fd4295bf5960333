/*
 * Adds a developer console command that opens the guild window and then closes the console.
 * Arguments are ignored, and the command returns an empty string as its text.
 */
#include "game/social/guild/GuildConsole.h"

#include "game/frame/developer/ConsoleManager.h"
#include "game/social/guild/UIWindowGuild.h"

namespace game {

void GuildConsole::RegisterCommands() {
    ConsoleManager::Instance()->Initialize().Register({
        .keyword = "guild",
        .description = "Opens the guilds, which players can't reach yet.",
        .usage = "guild",
        .callback =
            [](Console::Arguments /*arguments*/) {
                UIUtils::CreateGuildUI();
                ConsoleManager::Instance()->Close();
                return std::string();
            },
    });
}

} // namespace game
