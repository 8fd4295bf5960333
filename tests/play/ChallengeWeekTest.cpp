/*
 * Plays scripted games in which the challenge week runs out, once between two stages while the
 * player is away and once in the middle of a stage.
 */
#include "game/shop/purchase/MailBadge.h"
#include "support/PlayTest.h"

namespace game {
namespace {

using ChallengeWeek = PlayTest;

TEST_F(ChallengeWeek, ThatEndsWhileThePlayerSleepsBeforeAStageShowsNoAdvertisementAndMailsItsPrize) {
    Begin("--reached 40");
    Play("enter; win; tap @home; enter; tap @challenge; wait 1; tap @start; wait 1; tap @start; win; until \"Next\"");
    // The three days pass before the stage is started, so this tap meets a week that is already
    // over.
    Play("tap @next; wait 1; skip 3d; tap @start; wait 2");
    EXPECT_TRUE(Shows("has ended") && !Shows("stands in for an ad"));
    Play("tap @confirm; enter");
    EXPECT_TRUE(MailBadge::IsShown());
    Play("tap @challenge; until \"Step 1\"");
}

TEST_F(ChallengeWeek, ThatEndsDuringAStageLetsThePlayerWinItWhoAsksForAnotherTry) {
    // The clock starts two minutes before the hour, and the wait of 120 inside the stage carries
    // it past.
    Begin("--reached 40 --date 2027-01-06T14:58");
    Play("enter; tap @challenge; wait 1; tap @start; wait 1; tap @start; enter; wait 120; tap @pause; wait 1");
    Play("tap @retry; until \"has ended\"; tap @confirm; wait 1; tap @resume; wait 1; win; until \"has ended\"");
}

} // namespace
} // namespace game
