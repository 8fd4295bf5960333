#pragma once

#include "game/tables/RowRef.h"
#include "game/tables/rows/SkillRows.h"

#include <map>

namespace game {

/// One entry of a skill's `targetValue` as a number; empty if it can't be read.
std::optional<int> ParseSkillTarget(SkillTargetSubType type, std::string_view target);

struct SkillWappingTable {
    RowRef<SkillTable> table;
    /// Its `targetValue` as numbers; 0 for one that can't be read.
    std::vector<int> targetId;
};

class SkillTables {
public:
    RowRef<SkillWappingTable> GetSkillWappingTable(int index) const;

protected:
    void WrapperSkillTable();

private:
    std::map<int, RowRef<SkillWappingTable>> mSkillTable;
};

} // namespace game
