/*
 * Compares the best cleared normal stage with a configured threshold, and answers no while the
 * configuration is absent.
 */
#include "game/save/ProgressGate.h"

#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game::UIUtils {

bool IsNoticeLobbyOpen() {
    const auto& contents = GameTableManager::Instance()->ContentsConf();
    return contents && CachingManager::Instance()->GetBestClearStageNormal() >= contents->noticeLobbyOpen;
}

} // namespace game::UIUtils
