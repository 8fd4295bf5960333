#include "game/stage/PuzzleStageManager.h"
#include "game/analytics/LogManager.h"
#include "game/save/CachingManager.h"

namespace game {

int PuzzleStageManager::GetConsDefeats() const {
    return CachingManager::Instance()->GetConsDefeats();
}

int PuzzleStageManager::GetOpenCollectEvent() const {
    // LATER events: past the gate, the first parameter of an open FLORIST event.
    return 0;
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
