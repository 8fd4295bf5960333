#pragma once

#include "game/frame/Collections.h"
#include "game/tables/rows/StageRows.h"

namespace game {

/// The row of the calm music, which begins when a stage is over and goes on in the lobby.
constexpr int kCalmMusic = 10;

/// One of the stage's tunes, by chance; 0 if it has none.
inline int GetBgmSound(const StageTableBase* stage) {
    return stage ? GetRandomItem(stage->bgmSound, Chance::Get().Looks()) : 0;
}

} // namespace game
