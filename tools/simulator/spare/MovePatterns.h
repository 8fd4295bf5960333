#pragma once

// How a simulation's task would choose its moves and characters. No bot reads these yet.

#include "game/tables/rows/BlockRows.h"

namespace simulator {

struct AIPatternSetData {
    virtual ~AIPatternSetData() = default;
    virtual void OnRemove() {}
};

struct AIPatternMatchingData : AIPatternSetData {
    int groupId = 0;
    std::string groupName = "매칭 패턴(그룹1)"; ///< "Matching pattern (group 1)"
    std::vector<game::BlockMatchData> matchDatas;

    const std::string& ToString() const { return groupName; }
};

struct AIPatternMixingData : AIPatternSetData {
    bool allMixing = false;
    int blockAID = 0;
    int blockBID = 0;
    int mixPercent = 50;
};

struct AIPatternPerformSpecialData : AIPatternSetData {
    int performExplodePercent = 50;
    int performDragingPercent = 50;
};

struct AIPatternPerformSkillData : AIPatternSetData {};

enum class SkillTimingType { Default, Random, Limited };

struct CharSetData {
    int ID = 0;
    int level = 1;
    SkillTimingType skillTiming = SkillTimingType::Default;
};

} // namespace simulator
