#include "game/shop/purchase/MailBadge.h"
#include "support/PlayTest.h"

namespace game {
namespace {

using ChallengeWeek = PlayTest;

TEST_F(ChallengeWeek, ThatEndsWhileThePlayerSleepsBeforeAStageShowsNoAdvertisementAndMailsItsPrize) {
    Begin("--reached 40");
    Play("enter; win; tap @home; enter; tap @challenge; wait 1; tap @start; wait 1; tap @start; win; until \"Next\"");
    Play("tap @next; wait 1; skip 3d; tap @start; wait 2");
    EXPECT_TRUE(Shows("has ended") && !Shows("stands in for an ad"));
    Play("tap @confirm; enter");
    EXPECT_TRUE(MailBadge::IsShown());
    Play("tap @challenge; until \"Step 1\"");
}

} // namespace
} // namespace game
