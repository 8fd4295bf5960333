#pragma once

#include "game/frame/Collections.h"
#include "game/tables/rows/StageRows.h"

namespace game {

/// One of the stage's tunes, by chance; 0 if it has none.
inline int GetBgmSound(const StageTableBase* stage) {
    return stage ? GetRandomItem(stage->bgmSound, Chance::Get().Looks()) : 0;
}

} // namespace game
