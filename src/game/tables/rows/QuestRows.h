#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// `Daily` is a mission, `Once` an achievement.
NAMED_ENUM(QuestType, Daily, Once, MAX);
NAMED_ENUM(QuestSubType, None, Attend, Ceremony, GetItem, UseItem, Destroy, DestroyBomb, DestroyObstacle, DailyComplete,
           Advertisement, JoinDepratment, HeartRequest, StageClearSuccess, Continue, AdView);

/// What all quests have, and a quest of the bingo event.
struct QuestBaseTable {
    int index = 0;
    QuestSubType subType{};
    int16_t group = 0;
    int16_t targetType = 0;
    int target = 0;
    int require = 0;
    int desc = 0;

    DESCRIBED(QuestBaseTable);
};

struct QuestTable : QuestBaseTable {
    QuestType type{};
    int name = 0;
    int rewardId = 0;
    int rewardcount = 0;
    int16_t sortTop = 0;
    int next = 0;
    int step = 0;

    DESCRIBED(QuestTable, QuestBaseTable);
};

} // namespace game
