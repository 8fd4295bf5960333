#pragma once

#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {

/// The designers' settings, all 0 while they aren't loaded.
inline const ContentsConfiguration& Settings() {
    const auto& loaded = GameTableManager::Instance()->ContentsConf();
    return loaded ? *loaded : *BlankRow<ContentsConfiguration>();
}

} // namespace game
