/*
 * Checks which sound table answers for an id and which effects are listed for preloading.
 */
#include "game/tables/rows/EffectRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using EffectTablesTest = TablesTest;

// Both tables hold both ids, so the name tells which one answered: from 110000000 on it is the
// built-in one.
TEST_F(EffectTablesTest, TheIdDecidesWhichSoundTableIsAsked) {
    AddTable("sound.csv", "index,name\n109999999,package\n110000000,package\n");
    AddBuiltInTable("sound.csv", "index,name\n109999999,built-in\n110000000,built-in\n");
    Load();
    EXPECT_EQ(Tables().GetSoundData(109999999)->name, "package");
    EXPECT_EQ(Tables().GetSoundData(110000000)->name, "built-in");
}

// Only values above 0 count, so row 4 with its -1 is in neither list.
TEST_F(EffectTablesTest, PreloadListsKeepTheFilesOrder) {
    AddTable("effect.csv", "index,fe,be\n7,2,1\n3,0,1\n4,0,-1\n5,1,0\n");
    Load();
    EXPECT_EQ(Tables().PreLobbyLoading(), (std::vector{7, 5}));
    EXPECT_EQ(Tables().PreStageLoading(), (std::vector{7, 3}));
}

} // namespace
} // namespace game
