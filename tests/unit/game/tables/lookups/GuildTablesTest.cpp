/*
 * Checks that raid damage is a default before the guild tables are loaded and comes from the bonus
 * and boss rows afterwards.
 */
#include "game/tables/rows/GuildRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using GuildTablesTest = TablesTest;

TEST_F(GuildTablesTest, RaidDamageGoesByLevelAndHasDefaults) {
    AddTable("raidBoss.csv", "index,bossId\n2,70\n1,70\n");
    AddTable("raidBonus.csv", "index,bonusLv,bonusAtt\n5,10,15\n");
    // Asked before LoadGuildTable, so 4 comes back although the level 5 row says 15.
    EXPECT_EQ(Tables().GetRaidDamage(5, true, true), 4);
    Tables().LoadGuildTable();
    // Both rows name boss 70; the first in the file wins, not the lowest index.
    EXPECT_EQ(IndexOf(Tables().GetRaidBossTableByBossId(70)), 2);
    EXPECT_EQ(Tables().GetRaidDamage(5, false, true), 1);
    EXPECT_EQ(Tables().GetRaidDamage(5, true, true), 15);
    EXPECT_EQ(Tables().GetRaidDamage(1, 5, 70, true).damage, 10);
    EXPECT_EQ(Tables().GetRaidDamage(1, 5, 71, true).damage, 1);
}

} // namespace
} // namespace game
