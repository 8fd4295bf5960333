/*
 * Describes the pattern types field by field and turns a match pattern into a Chooser, which ranks
 * the moves on offer by the priority that GetMatchData finds for their size.
 */
#include "simulator/tasks/MovePatterns.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"

namespace simulator {

DESCRIBE(AIPatternMatchingData) {
    FIELD(groupId);
    FIELD(groupName);
    FIELD(matchDatas);
}

DESCRIBE(AIPatternMixingData) {
    FIELD(allMixing);
    FIELD(blockAID);
    FIELD(blockBID);
    FIELD(mixPercent);
}

DESCRIBE(AIPatternPerformSpecialData) {
    FIELD(performExplodePercent);
    FIELD(performDragingPercent);
}

DESCRIBE(AIPatternPerformSkillData) {}

DESCRIBE(CharSetData) {
    FIELD(ID);
    FIELD(level);
    FIELD(skillTiming);
}

const BlockMatchData* AIPatternMatchingData::GetMatchData(int matchCounts, Random& whim) const {
    // Stays -1 if no range fits. Both ends of a range belong to it: 3 to 4 holds 3 and 4, not 5.
    // Rows with fewer than two counts are skipped.
    int highest = -1;
    for (const BlockMatchData& row : matchDatas) {
        if (row.count.size() >= 2 && row.count[0] <= matchCounts && matchCounts <= row.count[1])
            highest = std::max(highest, row.priority);
    }
    std::vector<const BlockMatchData*> rows;
    for (const BlockMatchData& row : matchDatas) {
        if (highest >= 0 && row.count.size() >= 2 && row.priority == highest) rows.push_back(&row);
    }
    return rows.empty() ? nullptr : GetRandomItem(rows, whim);
}

Chooser AIPatternMatchingData::AsChooser() const {
    // The pattern is copied into the chooser, which may thus outlive it. `moves` must not be
    // empty, since the result refers to one of them.
    return [pattern = *this](Round&, std::span<const PuzzleMove> moves, Random& whim) -> const PuzzleMove& {
        std::vector<std::pair<int, uint64_t>> ranks;
        for (const PuzzleMove& move : moves) {
            const BlockMatchData* row = pattern.GetMatchData(static_cast<int>(move.tiles.size()), whim);
            // Pairs compare by priority first, then by the random number, which settles ties: of
            // (2, 17), (2, 90) and (-1, 99) the second wins.
            ranks.emplace_back(row ? row->priority : -1, whim.Next());
        }
        return moves[std::ranges::max_element(ranks) - ranks.begin()];
    };
}

} // namespace simulator
