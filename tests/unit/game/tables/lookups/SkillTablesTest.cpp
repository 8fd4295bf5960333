/*
 * Checks that the text of a skill's targets becomes numbers in the way that its sub type asks for.
 */
#include "game/tables/rows/SkillRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using SkillTablesTest = TablesTest;

TEST_F(SkillTablesTest, TargetsAreReadAsTheirSubTypeSays) {
    AddTable("skill.csv", R"(index,targetSubType,targetValue
1,BlockSubType,"{Red, Missile,5}"
2,BlockMainType,"{Normal,normal,Special}"
3,BaseId,"{101,x, 7 }"
4,None,
)");
    Load();
    // Spaces around an entry are ignored, but case counts: "Normal" gives 1 and "normal" 0. An
    // entry that cannot be read becomes 0 and keeps its place.
    const std::vector<int> expected[] = {{5, 16, 0}, {1, 0, 2}, {101, 0, 7}, {}};
    for (int skill = 1; skill <= 4; ++skill) {
        EXPECT_EQ(Tables().GetSkillWappingTable(skill)->targetId, expected[skill - 1]) << skill;
    }
    EXPECT_FALSE(Tables().GetSkillWappingTable(5));
}

} // namespace
} // namespace game
