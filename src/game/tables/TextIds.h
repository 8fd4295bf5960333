#pragma once

#include "engine/core/Enum.h"

namespace game {

/// Each text that code asks for by itself: `GameTableManager::GetText(TextId::BackOnline)`. Whoever needs another
/// adds its name here; the content check then wants it in all languages. New game texts count on from 20000000.
// clang-format off
NAMED_ENUM(TextId,
    BackOnline = 100000164,
);
// clang-format on

} // namespace game
