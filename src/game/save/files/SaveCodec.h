#pragma once

#include "engine/core/MessagePack.h"
#include "game/frame/Game.h"

namespace game {

template <class Record> std::string EncodeSave(const Record& record) {
    return ToMessagePack(record, TypeTags::Write);
}

/// A few stray bytes can be a record whose fields are all missing; a true file at least names its id.
template <class Record> Result<Record> DecodeSave(std::string_view bytes) {
    if (bytes.find("syncId") == std::string_view::npos) return Fail("it is no save");
    return FromMessagePack<Record>(bytes);
}

} // namespace game
