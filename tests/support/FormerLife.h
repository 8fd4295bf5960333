#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

namespace server {
class LocalServer;
}

namespace game {

/// What one version of the game has stored and sent. All later ones must get along with it, so it is kept as a folder
/// of tests/former/:
///
///     player/        the folder of a player who has played for some days, with the bundled server's data
///     moment.txt     the words of the command line that bring back that time, and the player's goods
///     requests.txt   the frames that the game sent next: the first of each kind
///     records.txt    all that is stored or sent, each record with its fields
namespace FormerLife {

/// Copies the folder of a player whose game has ended.
void KeepPlayer(const Path& life, const Path& player, std::string_view options, std::string_view goods);
/// Keeps what is sent to this server for as long as it runs.
void KeepRequests(const Path& life, server::LocalServer& server);
void KeepRecords(const Path& life);

} // namespace FormerLife
} // namespace game
