/*
 * Checks the film lookups after loading their table alone, without the full Load.
 */
#include "game/tables/rows/FilmRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using FilmTablesTest = TablesTest;

TEST_F(FilmTablesTest, FilmsAreFoundByStageAndActor) {
    AddTable("ova.csv", "index,stageLock,actor\n1,1,\"{7,0,7}\"\n2,5,{8}\n");
    Tables().LoadOvaTable();
    for (const auto [stage, film] : {std::pair{10005, 2}, {500, 1}, {0, -1}, {10002, -1}}) {
        EXPECT_EQ(IndexOf(Tables().GetOvaTableForStageIndex(stage)), film) << stage;
    }
    // The row names actor 7 twice, so its film is listed twice; the 0 between them counts as no
    // actor.
    EXPECT_EQ(IndexesOf(Tables().GetOvaTables(7)), (std::vector{1, 1}));
    EXPECT_TRUE(Tables().GetOvaTables(0).empty());
}

} // namespace
} // namespace game
