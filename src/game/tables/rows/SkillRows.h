#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(SkillTargetType, None, InputId, InputLoc, PastId, PastLoc, RandomBlock, MissionBlock, MinBlock, MaxBlock);
NAMED_ENUM(SkillActionType, None, Destroy, Bomb, Replace, Replace_S, ReplaceInput, Regen, AddTurn, Lock, AddTime, Link,
           Switch, ScoreBonus);
NAMED_ENUM(SkillTargetSubType, None, BlockMainType, BlockSubType, BaseId, All);

struct SkillTable {
    int index = 0;
    int name = 0;
    std::string icon;
    SkillTargetType targetMainType{};
    SkillTargetSubType targetSubType{};
    std::vector<std::string>
        targetValue; ///< Names of `BlockType` or `BlockSubType`, or numbers, as `targetSubType` says.
    int targetCount = 0;
    SkillActionType action{};
    int actionValue = 0;       ///< The action's range or amount.
    std::vector<int> actionId; ///< The blocks that a replacement puts in.
    int nextskill = 0;
    int16_t inputLockOn = 0;

    DESCRIBED(SkillTable);
};

/// How a skill is staged.
struct SkillDirectingGroupTable {
    int index = 0;
    std::vector<int> directingGroup; ///< Played one after the other.
    int operationEffect = 0;
    int targetingSound = 0;
    int operationSound = 0;

    DESCRIBED(SkillDirectingGroupTable);
};

/// One step of a skill's staging. Times are seconds.
struct SkillDirectingTable {
    int index = 0;
    int backgroundIndex = 0;
    float intervalTime = 0;   ///< Between two of its effects.
    float nextActionTime = 0; ///< From its last effect to the action.
    float closeTime = 0;      ///< From the action to its end.
    std::string resourcePath;

    DESCRIBED(SkillDirectingTable);
};

} // namespace game
