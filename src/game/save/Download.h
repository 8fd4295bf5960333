#pragma once

#include "game/save/SaveFiles.h"

namespace game {

struct AllTabs;

/// The server's whole state as the save keeps it, without sync id and user key. A missing tab leaves its part new.
/// Of two entries with one key the later counts, and of two grades of one stage the better.
GameTableFile StateOfDownload(const AllTabs& tabs);

} // namespace game
