#pragma once

#include "engine/core/Routine.h"
#include "game/frame/Game.h"
#include "game/protocol/ResponseError.h"

#include <functional>

namespace game {

struct GameTableFile;
struct RSLoginPacketBody;

/// Keeps the save in step with the server. docs/save-in-step.md has the rules, and why each is needed.
/// Where there is nothing to send, or no session, a callback runs at once.
namespace SaveSync {

using Callback = std::function<void(bool success, ResponseError code)>;

/// Writes the save, and sends what the server has not confirmed yet. Uploads wait for each other.
void RequestUploadChangedCache(Callback onCallback = {});
/// Entries that are added meanwhile stay for the next time. It needs no login.
void RequestUploadLogs(std::function<void(bool success)> onCallback = {});
/// Writes the save and, with a session, uploads it under the busy indicator, for a moment; a longer upload goes on
/// behind. If another device has changed the account meanwhile, the player is logged out when it ends.
Routine RequestWriteCacheWithUpload();
/// For the player's pauses: uploads in the same way, but without a sign of it, and only what they have done themselves.
void RequestUploadDeeds();

/// Which of two games the player goes on with.
enum class Keep { Mine, Servers, Neither };
/// Shows the player the server's game beside their own.
using ChooseSave = std::function<void(const GameTableFile& servers, std::function<void(Keep)> onChosen)>;
/// For `GameAccountManager`, once a login is accepted: uploads, downloads or starts the save over. An upload that
/// is merely lost counts as a success, since the game can play on and send it later. Without `choose` nothing is ever
/// replaced: what would need that fails with `ASYNC_CACHE_ID`, as does a choice of neither.
void RequestSyncCaching(const RSLoginPacketBody& login, int64_t serverSyncId, ChooseSave choose, Callback onCallback);

} // namespace SaveSync
} // namespace game
