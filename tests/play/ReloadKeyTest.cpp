/*
 * Changes content while the gallery is open, presses the reload key, and expects the edit to be
 * shown along with the file and line of each mistake.
 */
#include "gallery/Gallery.h"
#include "script/Script.h"
#include "support/GameTest.h"

namespace game {
namespace {

using ReloadKeyTest = GameTest;

TEST_F(ReloadKeyTest, ShowsEditsAndWhereTheirMistakesStand) {
    gallery::Open("Longest texts");
    AddContent("templates/gallery/longest_texts.prefab", "<TextRenderer text='Edited page'/>");
    // The header is the first line, so the row with a word for a number is the third, as the
    // message must say.
    AddContent("tables/shake.csv", "index,duration\n1,0.5\n2,long\n");
    EXPECT_TRUE(PlayScript("test", R"(
        wait 1
        key reload
        until "tables/shake.csv:3, column duration"
        tap "1 mistake"
        gone "1 mistake"
        until "Edited page"
    )"));
}

TEST_F(ReloadKeyTest, WindowsThatWereShownAreBuiltAnew) {
    gallery::Open("Dialogs");
    Tick(30);
    AddContent("templates/common/over_ribbon.prefab",
               "<Picture>\n<Label text='Edited window' colour='#ffffff'/></Picture>");
    EXPECT_TRUE(PlayScript("test", R"(
        key reload
        until "templates/common/over_ribbon.prefab:2"
        until "Edited window"
    )"));
}

} // namespace
} // namespace game
