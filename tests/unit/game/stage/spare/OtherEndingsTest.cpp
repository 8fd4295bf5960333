/*
 * Breaks off the award of a stage with the skip button and checks that the result follows quickly
 * and that the play is logged once.
 */
#include "game/stage/spare/OtherEndings.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/stage/result/UIWindowGameResultNormal.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "support/StageTest.h"

namespace game {
namespace {

using OtherEndingsTest = StageTest;

TEST_F(OtherEndingsTest, ASkippedAwardLeadsToTheResultAtOnceAndPaysOnce) {
    Begin({"goals: 999 red\n .....\n .....\n .....", 20});
    Stage().StartRoutine(OpenAwardPopup());
    ASSERT_TRUE(TickUntil([] { return Board().CurrentlyAwarding(); }));
    Tap(*UIWindowStageScreen::Instance(), "skip");
    EXPECT_TRUE(TickUntil([] { return Shown<UIWindowGameResultNormal>(); }, 1));
    // Leaves time for the skipped award to end a second time, which would log another play.
    TickFor(5);
    EXPECT_EQ(Save().LogsCache().newPlays.size(), 1u);
}

} // namespace
} // namespace game
