/*
 * Connects the board with the player's data: questions are answered from the cache, and events go
 * on to the quest and log counters. None of it changes the stage manager's own state.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/analytics/LogManager.h"
#include "game/protocol/LimitedEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/quests/QuestManager.h"

namespace game {

int PuzzleStageManager::GetConsDefeats() const {
    return CachingManager::Instance()->GetConsDefeats();
}

// Gives 0 while the lobby notice isn't open, whatever the cache holds.
int PuzzleStageManager::GetOpenCollectEvent() const {
    return UIUtils::IsNoticeLobbyOpen() ? CachingManager::Instance()->GetEventFirstParam(LimitedEvent::FLORIST) : 0;
}

void PuzzleStageManager::OnBlockDestroyed(int blockID) {
    QuestManager::Instance()->AddBlockData(blockID);
}

void PuzzleStageManager::OnEventMarkCompleted() {
    QuestManager::Instance()->AddFloristCount(1);
}

void PuzzleStageManager::OnPlainMatch() {
    LogManager::GetLogValue().AddThreeMatchCount(1);
}

} // namespace game
