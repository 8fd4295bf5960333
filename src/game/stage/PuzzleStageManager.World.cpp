#include "game/stage/PuzzleStageManager.h"
#include "game/analytics/LogManager.h"
#include "game/protocol/LimitedEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"

namespace game {

int PuzzleStageManager::GetConsDefeats() const {
    return CachingManager::Instance()->GetConsDefeats();
}

int PuzzleStageManager::GetOpenCollectEvent() const {
    return UIUtils::IsNoticeLobbyOpen() ? CachingManager::Instance()->GetEventFirstParam(LimitedEvent::FLORIST) : 0;
}

void PuzzleStageManager::OnBlockDestroyed(int /*blockID*/) {
    // LATER events: count it for the quests (QuestManager).
}

void PuzzleStageManager::OnEventMarkCompleted() {
    // LATER events: one more flower (QuestManager::AddFloristCount).
}

void PuzzleStageManager::OnPlainMatch() {
    LogManager::GetLogValue().AddThreeMatchCount(1);
}

} // namespace game
