#pragma once

#include "engine/core/Routine.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

struct RSLoginPacketBody;

/// Keeps the save in step with the server. docs/save-in-step.md has the rules, and why each is needed.
namespace SaveSync {

/// `code` is the server's, 0 where nothing had to be sent, or -1 where no answer came.
using Callback = std::function<void(bool success, int code)>;

/// Writes the save, and sends what the server has not confirmed yet. Uploads wait for each other.
void RequestUploadChangedCache(Callback onCallback = {});
/// Entries that are added meanwhile stay for the next time. It needs no login.
void RequestUploadLogs(std::function<void(bool success)> onCallback = {});
/// Writes the save and, with a session, uploads it under the busy indicator. If another device has changed the
/// account meanwhile, the player is logged out when it ends.
Routine RequestWriteCacheWithUpload();

/// Whether a download may take the place of a save that the server refuses. Only the login window allows it.
enum class OnConflict { Download, Fail };
/// For `GameAccountManager`, once a login is accepted: uploads, downloads or starts the save over.
void RequestSyncCaching(const RSLoginPacketBody& login, int64_t serverSyncId, OnConflict onConflict,
                        Callback onCallback);

} // namespace SaveSync
} // namespace game
