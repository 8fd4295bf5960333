#pragma once

#include "game/save/SaveFiles.h"

namespace game {

struct RSCacheDownloadAllPacket;

/// The server's whole state as the save keeps it, without sync id and user key. A missing tab leaves its part new.
/// Of two entries with one key the later counts, and of two grades of one stage the better.
GameTableFile StateOfDownload(const RSCacheDownloadAllPacket& tabs);

} // namespace game
