/*
 * Checks that a window's index decides which of two prefab tables is asked, and that the top bar
 * is found by the window's exact name.
 */
#include "game/tables/rows/WindowRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using WindowTablesTest = TablesTest;

TEST_F(WindowTablesTest, TheIndexDecidesWhichTableIsAskedAndPackagesArePreloadedFirst) {
    AddTable("uiprefab.csv", "index,bundle,preloadstate\n30000,1,2\n29998,1,0\n");
    AddBuiltInTable("uiprefab.csv", "index,bundle,preloadstate\n29999,2,2\n30001,0,0\n");
    Load();
    // From 30000 up the packaged table is asked, below it the built-in one, so 29998 and 30001 are
    // each in the wrong table and not found.
    EXPECT_TRUE(Tables().GetPrefabData(30000)->GetBundle());
    EXPECT_FALSE(Tables().GetPrefabData(29999)->GetBundle());
    EXPECT_FALSE(Tables().GetPrefabData(29998) || Tables().GetPrefabData(30001));
    // The packaged row comes first despite its higher index.
    EXPECT_EQ(IndexesOf(*Tables().GetUIPreLoadingData(PreLoadType::Lobby)), (std::vector{30000, 29999}));
    EXPECT_FALSE(Tables().GetUIPreLoadingData(PreLoadType::None));
}

TEST_F(WindowTablesTest, TheTopBarIsFoundByTheExactNameOfAWindow) {
    AddTable("widget_switch.csv", "index,prefabName\n1,Lobby\n2,Lobby\n3,\n");
    Load();
    EXPECT_EQ(IndexOf(Tables().GetWidgetSwitchTable("Lobby")), 1);
    // Case counts, and the empty name of row 3 cannot be looked up.
    EXPECT_FALSE(Tables().GetWidgetSwitchTable("lobby") || Tables().GetWidgetSwitchTable(""));
}

} // namespace
} // namespace game
