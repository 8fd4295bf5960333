/*
 * Declares the rows for skills and their staging, with the enums that say how a skill aims and
 * acts. The staging rows refer to one another by index, so one timed step can serve several
 * skills.
 */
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
    // Kept as strings because targetSubType decides whether an entry is a type name or a number.
    std::vector<std::string> targetValue;
    int targetCount = 0;
    SkillActionType action{};
    int actionValue = 0;
    // Candidates for Replace; how many blocks are replaced comes from actionValue, not from this
    // list's length.
    std::vector<int> actionId;
    int nextskill = 0;
    int16_t inputLockOn = 0;

    DESCRIBED(SkillTable);
};

/// How a skill is staged.
struct SkillDirectingGroupTable {
    int index = 0;
    std::vector<int> directingGroup;
    int operationEffect = 0;
    int targetingSound = 0;
    int operationSound = 0;

    DESCRIBED(SkillDirectingGroupTable);
};

/// One step of a skill's staging. Times are seconds.
struct SkillDirectingTable {
    int index = 0;
    int backgroundIndex = 0;
    float intervalTime = 0;
    float nextActionTime = 0;
    float closeTime = 0;
    std::string resourcePath;

    DESCRIBED(SkillDirectingTable);
};

} // namespace game
