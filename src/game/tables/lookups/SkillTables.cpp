/*
 * Turns the target texts of skills into numbers once, when the table is wrapped, so that a lookup
 * by index finds them ready. Each wrapped skill keeps its row beside the numbers.
 */
#include "game/tables/lookups/SkillTables.h"

#include "engine/core/Text.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/BlockRows.h"

namespace game {

std::optional<int> ParseSkillTarget(SkillTargetSubType type, std::string_view target) {
    // The two block types are looked up in their enums without surrounding blanks; targets of
    // other types are read as integers.
    if (type == SkillTargetSubType::BlockMainType) return EnumOf<BlockType>().ValueOf(Trim(target));
    if (type == SkillTargetSubType::BlockSubType) return EnumOf<BlockSubType>().ValueOf(Trim(target));
    return ParseNumber<int>(target);
}

void SkillTables::WrapperSkillTable() {
    mSkillTable.clear();
    for (const RowRef<SkillTable>& skill : TableStore::Rows<SkillTable>()) {
        SkillWappingTable wrapped{skill};
        for (const std::string& target : skill->targetValue) {
            // An unreadable target becomes 0 instead of being dropped, so `targetId` keeps the
            // length and the positions of `targetValue`.
            wrapped.targetId.push_back(ParseSkillTarget(skill->targetSubType, target).value_or(0));
        }
        mSkillTable[skill->index] = MakeRow<SkillWappingTable>(std::move(wrapped));
    }
}

RowRef<SkillWappingTable> SkillTables::GetSkillWappingTable(int index) const {
    const RowRef<SkillWappingTable>* skill = FindIn(mSkillTable, index);
    return skill ? *skill : nullptr;
}

} // namespace game
