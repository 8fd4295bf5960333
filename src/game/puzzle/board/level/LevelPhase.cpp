/*
 * Lists the fields of the phases for reading and writing levels, marks the three rows so that the
 * validator keeps them on the board, and builds the Korean texts for the log.
 */
#include "game/puzzle/board/level/LevelPhase.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(LevelPhase) {
    FIELD(stepID);
    FIELD(spawnerGroup);
    FIELD(anchorPos).Means(kMeansRow);
    FIELD(startPos).Means(kMeansRow);
    FIELD(endPos).Means(kMeansRow);
}

DESCRIBE(NormalLevelPhase) {}

DESCRIBE(TriggerLevelPhase) {
    FIELD(triggerGroup);
}

std::string LevelPhase::ToString() const {
    return std::string(Type().name);
}

std::string NormalLevelPhase::ToString() const {
    return fmt::format("[{}] 기본 타입 페이즈(스폰:{})", stepID, spawnerGroup);
}

std::string TriggerLevelPhase::ToString() const {
    return fmt::format("[{}] 트리거 타입 페이즈(트리거:{})", stepID, triggerGroup);
}

} // namespace game
