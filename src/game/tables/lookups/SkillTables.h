#pragma once

#include "game/tables/RowRef.h"

#include <map>

namespace game {

struct SkillTable;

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
