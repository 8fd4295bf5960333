#pragma once

#include "game/protocol/SaveBodies.h"

namespace server {

/// Brings the stored tabs to what the device has, from the difference that it sent.
void Merge(game::AllTabs& tabs, const game::RQCacheChangeUploadPacket& change);

/// What a change replaces as a whole. One that is read over this keeps the fields that an older game doesn't know.
game::RQCacheChangeUploadPacket TabsThatComeWhole(const game::AllTabs& tabs);

/// Each replaces the stack of its item, or is added.
void MergeItems(game::AllTabs& tabs, const std::vector<game::ItemApiData>& items);

/// What is absent has not changed.
template <class Tab, class Stored> void Replace(Stored& stored, const std::optional<Tab>& sent) {
    if (sent) stored = *sent;
}

} // namespace server
