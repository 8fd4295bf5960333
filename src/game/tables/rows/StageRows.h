#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(LimitType, Moves, Time);
NAMED_ENUM(StageModeType, Normal = 1, Challenge = 2);

/// The index of the stage that players know as 1.
constexpr int kFirstNormalStage = 10001;

/// How a try has ended. Logs keep the number.
enum StageResult : int16_t { kStageGivenUp = -1, kStageLost = 0, kStageWon = 1 };

struct StageTableBase {
    int index = 0;
    int stage = 0;
    LimitType limitType{};
    int limitValue = 0;
    int gold = 0;
    int heart = 0;
    int rewardId = 0;
    int rewardCnt = 0;
    std::vector<int> bgmSound;
    std::vector<int> starScore;

    DESCRIBED(StageTableBase);
};

struct NormalStageTable : StageTableBase {
    std::string hintVideoLink;
    int verirodId = 0;
    std::vector<int> starGold;

    DESCRIBED(NormalStageTable, StageTableBase);
};

/// A stage of the weekly challenge.
struct SpecialStageTable : StageTableBase {
    int16_t character = 0;
    int16_t characterLv = 0;
    std::vector<int16_t> starRewardId;
    std::vector<int16_t> starRewarCnt;

    DESCRIBED(SpecialStageTable, StageTableBase);
};

struct StageMapTable {
    static constexpr int16_t kBoss = 2;

    int index = 0;
    std::vector<int> mapId;
    int16_t difficulty = 0;

    DESCRIBED(StageMapTable);
};

/// From `openTime` on, the stages up to `openStage` are open.
struct StageScheduleTable {
    int index = 0;
    int openStage = 0;
    int64_t openTime = 0;

    DESCRIBED(StageScheduleTable);
};

/// A reward box that clearing a stage opens.
struct StageRewardTable {
    int index = 0;
    int16_t stageIndex = 0;
    int gachaType = 0;

    DESCRIBED(StageRewardTable);
};

struct ChallengeSchedule {
    int index = 0;
    std::vector<int> specialStage;

    DESCRIBED(ChallengeSchedule);
};

struct ChallengeRankingRward {
    int index = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(ChallengeRankingRward);
};

} // namespace game
