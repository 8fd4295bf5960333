/*
 * Follows a winning streak from its first step to its loss, and checks where the game shows it or
 * warns about it. Wins raise BoosterStep only while the booster event runs, and one lost stage
 * sets it back to 0.
 */
#include "game/events/booster/Booster.h"
#include "game/stage/EventWarnings.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/tables/rows/StageRows.h"
#include "support/EventTest.h"

namespace game {
namespace {

using WinningStreakTest = EventTest;

TEST_F(WinningStreakTest, AStreakGrowsToItsLastStepAndEndsWithALoss) {
    EndStage(StageSuccess::Yes);
    EXPECT_EQ(BoosterStep(), 0) << "no event runs";
    StartEvent(LimitedEvent::BOOSTER);
    const int next = Save().GetBestStageNormal();
    // At step 0 there is nothing to lose, so no question is asked.
    EXPECT_FALSE(UIUtils::BoosterCheck(StageModeType::Normal, next, {}));
    EndStage(StageSuccess::Yes, 5);
    // Five wins in a row still give only step 3, the last one.
    EXPECT_EQ(BoosterStep(), 3);

    for (const StageModeType mode : {StageModeType::Normal, StageModeType::Challenge}) {
        Save().SetLastSelectStage(mode, mode == StageModeType::Normal ? next : 1);
        Windows().OpenModalWindow<UIWindowStageReady>();
        Settle();
        // The two texts exclude each other: the normal stage shows the bonus, the challenge shows
        // the warning.
        EXPECT_EQ(Shows("Bonus 3"), mode == StageModeType::Normal) << "only there it helps";
        EXPECT_EQ(Shows("Streak: step 3"), mode == StageModeType::Challenge) << "but there it can be lost, too";
        PressBack();
        Settle();
    }

    // Now the same call as before the wins returns true, as does one for a challenge, because a
    // streak is at stake.
    EXPECT_TRUE(UIUtils::BoosterCheck(StageModeType::Normal, next, {})) << "leaving it asks first";
    EXPECT_TRUE(UIUtils::BoosterCheck(StageModeType::Challenge, 20001, {}));
    Settle();
    EXPECT_TRUE(Shows("Streak: step 3"));
    PressBack();
    Settle();
    EndStage(StageSuccess::No);
    EXPECT_EQ(BoosterStep(), 0);
}

} // namespace
} // namespace game
