#pragma once

// How a task would choose its moves and characters. Only the match patterns steer anything; the rest is kept in its
// file.

#include "engine/core/Enum.h"
#include "game/tables/rows/BlockRows.h"
#include "simulator/Play.h"

#include <variant>

namespace simulator {

/// It prefers the groups whose size has the highest priority among its rows.
struct AIPatternMatchingData {
    int groupId = 0;
    std::string groupName = "매칭 패턴(그룹1)"; ///< "Matching pattern (group 1)"
    std::vector<BlockMatchData> matchDatas;

    /// Any row of the highest priority whose range holds a group of that size; null if no range does.
    const BlockMatchData* GetMatchData(int matchCounts, Random& whim) const;
    Chooser AsChooser() const;

    DESCRIBED(AIPatternMatchingData);
};

struct AIPatternMixingData {
    bool allMixing = false;
    int blockAID = 0;
    int blockBID = 0;
    int mixPercent = 50;

    DESCRIBED(AIPatternMixingData);
};

struct AIPatternPerformSpecialData {
    int performExplodePercent = 50;
    int performDragingPercent = 50;

    DESCRIBED(AIPatternPerformSpecialData);
};

struct AIPatternPerformSkillData {
    DESCRIBED(AIPatternPerformSkillData);
};

/// A task file names the kind in "$type".
using AIPatternSetData =
    std::variant<AIPatternMatchingData, AIPatternMixingData, AIPatternPerformSpecialData, AIPatternPerformSkillData>;

NAMED_ENUM(SkillTimingType, Default, Random, Limited);

struct CharSetData {
    int ID = 0;
    int level = 1;
    SkillTimingType skillTiming = SkillTimingType::Default;

    DESCRIBED(CharSetData);
};

} // namespace simulator
