/*
 * Loses a stage and checks the popup that follows: retrying, going home and the time that stands
 * still meanwhile. The last test needs no stage; it tries the choice of tips on a prefab of its
 * own.
 */
#include "game/stage/popups/UIMissionFailedPopup.h"

#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "game/stage/popups/UICannotContinueTip.h"
#include "support/StageTest.h"

#include <set>

namespace game {
namespace {

class UIMissionFailedPopupTest : public StageTest {
protected:
    UIMissionFailedPopup& Lose() {
        Begin({.drawing = kNoMoveWins, .limit = 1});
        PlayToTheEnd();
        return WaitFor<UIMissionFailedPopup>();
    }
};

TEST_F(UIMissionFailedPopupTest, BeforeTheGateTwoTapsOnRetryBeginOneFreeTry) {
    UIMissionFailedPopup& popup = Lose();
    EXPECT_EQ(TextOf(popup, "title"), "Out of moves");
    const int tries = Save().GetTryCount();
    Tap(popup, "retry");
    // The second tap comes before anything has settled and must not begin another try.
    Tap(popup, "retry");
    WaitForMove();
    EXPECT_EQ(Save().GetTryCount(), tries + 1);
    EXPECT_EQ(Save().GetTotalHeartCount(), 5);
}

TEST_F(UIMissionFailedPopupTest, TimeStandsStillUntilThePlayerGoesHome) {
    UIMissionFailedPopup& popup = Lose();
    PressBack();
    Settle();
    // The back key does not release the time; going home does.
    EXPECT_EQ(Clock::Get().TimeScale(), 0);
    Tap(popup, "home");
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
    EXPECT_EQ(Clock::Get().TimeScale(), 1);
}

TEST_F(UIMissionFailedPopupTest, ATipIsOneOfThoseForItsBoss) {
    // Two tips are for block 7 and one, the second, is for block 8.
    AddContent("templates/tips.prefab", R"(
        <UICannotContinueTip mDatas[0].blockId="7" mDatas[0].textIndex="20100101" mDatas[0].spriteName="crate_1"
                             mDatas[1].blockId="8" mDatas[1].textIndex="20100102" mDatas[1].spriteName="crate_1"
                             mDatas[2].blockId="7" mDatas[2].textIndex="20100103" mDatas[2].spriteName="crate_1">
          <Picture bind="mIcon"/><Label name="words" bind="mLabel"/>
        </UICannotContinueTip>)");
    UICannotContinueTip& tip = *Instantiate<UICannotContinueTip>("tips", &UIRoot::Get().Object());
    std::set<std::string, std::less<>> told;
    // Twenty rounds give both tips ample chance to come up, and the set keeps each text once.
    for (int loss = 0; loss < 20 && tip.ShowFor(7); ++loss) told.insert(TextOf(tip, "words"));
    EXPECT_EQ(told.size(), 2U);
    EXPECT_FALSE(told.contains(TextTables::GetText(20100102)));

    // Block 9 has no tip, so the one still showing has to be hidden.
    EXPECT_FALSE(tip.ShowFor(9));
    EXPECT_FALSE(tip.Object().IsActive());
}

} // namespace
} // namespace game
