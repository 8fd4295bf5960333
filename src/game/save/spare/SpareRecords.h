#pragma once

#include "game/protocol/spare/UnsentRecords.h"
#include "game/save/SaveFiles.h"
#include "game/tables/rows/StageRows.h"

#include <span>

namespace game {

/// A count of 0 for each kind of advertisement that has none.
inline void MissingAdApiTypeAdd(AdrewardChache& counts) {
    constexpr int16_t kLastAdApiType = 19;
    for (int16_t type = 1; type <= kLastAdApiType; ++type) counts.adrewards[type].type = type;
}

inline void ConsDefeatFromServerSync(UserTabData& user, int16_t stage, int16_t count) {
    user.consDefStage = stage;
    user.consDefeats = count;
}

/// From the stages played, oldest first. Unlike `CachingManager::SetConsDefeat` it counts the first defeat too.
inline void ConsDefeatFromLocalSync(UserTabData& user, std::span<const StageLocalData> played) {
    ConsDefeatFromServerSync(user, 0, 0);
    for (auto stage = played.rbegin(); stage != played.rend() && stage->stageId == played.back().stageId; ++stage) {
        if (!stage->endData) continue;
        if (stage->endData->result == kStageWon) return;
        user.consDefStage = stage->stageId;
        ++user.consDefeats;
    }
}

} // namespace game
