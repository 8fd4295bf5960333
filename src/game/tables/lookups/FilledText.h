#pragma once

#include "game/frame/Format.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

/// A text in the player's language with its places filled: `FilledText(TextId::StageNumber, 12)`.
template <class Id, class... Args> std::string FilledText(Id id, const Args&... arguments) {
    return Text::Format(TextTables::GetText(id), arguments...);
}

} // namespace game
