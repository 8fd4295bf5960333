#include "game/tables/lookups/SkillTables.h"

#include "engine/core/Text.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/SkillRows.h"

namespace game {
namespace {

std::optional<int> ParseTarget(SkillTargetSubType type, std::string_view target) {
    if (type == SkillTargetSubType::BlockMainType) return EnumOf<BlockType>().ValueOf(Trim(target));
    if (type == SkillTargetSubType::BlockSubType) return EnumOf<BlockSubType>().ValueOf(Trim(target));
    return ParseNumber<int>(target);
}

} // namespace

void SkillTables::WrapperSkillTable() {
    mSkillTable.clear();
    for (const RowRef<SkillTable>& skill : TableStore::Rows<SkillTable>()) {
        SkillWappingTable wrapped{skill};
        for (const std::string& target : skill->targetValue) {
            wrapped.targetId.push_back(ParseTarget(skill->targetSubType, target).value_or(0));
        }
        mSkillTable[skill->index] = MakeRow<SkillWappingTable>(std::move(wrapped));
    }
}

RowRef<SkillWappingTable> SkillTables::GetSkillWappingTable(int index) const {
    const RowRef<SkillWappingTable>* skill = FindIn(mSkillTable, index);
    return skill ? *skill : nullptr;
}

} // namespace game
