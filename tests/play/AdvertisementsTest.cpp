/*
 * Plays the game with a simulated advertising network, whose behaviour is chosen by "--ads", and
 * checks what the player gets and what state is left. Some tests ask the ad manager directly and
 * collect its callbacks in a diary, which is then compared as one text. The others tap the game's
 * own buttons and look at hearts, rewards and remaining views. The last two concern the card
 * between stages, which pays nothing.
 */
#include "engine/audio/Audio.h"
#include "game/ads/AdManager.h"
#include "game/save/CachingManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class AdvertisementsTest : public PlayTest {
protected:
    static AdManager& Ads() { return *AdManager::Instance(); }
    static CachingManager& Save() { return *CachingManager::Instance(); }

    // Each callback adds one word and a space, so the diary shows order and number as well: paying
    // twice would read "paid paid ". The callbacks run later, while the script plays, and write
    // into this fixture.
    void AskForAd() {
        Ads().ShowRewardedAd(
            AdApiType::STAGE_HEART, [this] { mDiary += "paid "; },
            [this](AdErrorType error) { mDiary += fmt::format("{} ", EnumName(error)); });
    }
    // An advertisement holds the game, its music and its clock. Whatever the outcome was, all of
    // them must be released a second later.
    void ExpectAllBack() {
        Play("wait 1");
        EXPECT_FALSE(Ads().IsPlayingRewardedAd());
        EXPECT_FALSE(Ads().IsApplicationPauseByAd());
        EXPECT_FALSE(UIIndicator::IsIndicate());
        EXPECT_TRUE(Audio::Get().Music().IsPlaying());
        EXPECT_EQ(Clock::Get().TimeScale(), 1);
    }

    std::string mDiary;
};

TEST_F(AdvertisementsTest, HoweverTheNetworkAnswersItPaysAtMostOnceAndLeavesNothingBehind) {
    struct Case {
        std::string mode, steps, outcome;
    };
    // The same mode can end differently: "Fills" pays when watched to the end and reports a cancel
    // when closed after 3 seconds. Several modes without a usable advertisement still end in a
    // payment.
    const Case cases[] = {
        {"Fills", "wait 6; tap @done", "paid "},
        {"Fills", "wait 3; tap @close", "USER_PLAY_CANCEL "},
        {"PlayFails", "until \"didn't play\"", "PLAY_FAIL "},
        {"NoAds", "wait 11; tap @take", "paid "},
        {"Throttled", "wait 11; back; wait 21", "paid "},
        {"Expires", "wait 11; tap @take", "paid "},
        {"NeverAnswers", "wait 11; tap @take", "paid "},
    };
    for (const auto& [mode, steps, outcome] : cases) {
        SCOPED_TRACE(mode + ": " + steps);
        Begin("--reached 8 --ads " + mode);
        Play("enter");
        // The second round shows that the first has left units and records usable.
        for (int round = 0; round < 2; ++round) {
            AskForAd();
            Play(steps);
            ExpectAllBack();
            // The exchange empties the diary, so the second round is compared with its own words
            // alone.
            EXPECT_EQ(std::exchange(mDiary, {}), outcome);
        }
    }
}

TEST_F(AdvertisementsTest, AToastThatFadesMeanwhileDoesNotCostTheRewardAndASecondRequestIsRefused) {
    Begin("--reached 8");
    Play("enter");
    // The toast closes after 0.1 seconds, while the advertisement is up, and its closing must not
    // be mistaken for the advertisement's.
    UIWindowToast::Open("Hello", 0.1f);
    AskForAd();
    AskForAd();
    Play("wait 6; tap @done");
    ExpectAllBack();
    // The refusal of the second request stands first, because the first one pays only after being
    // watched.
    EXPECT_EQ(mDiary, "ALREADY_SHOWN paid ");
}

TEST_F(AdvertisementsTest, ThreeHeartsADayAreCountedThroughACrash) {
    Begin("--reached 8");
    Play("enter");
    for (int view = 0; view < 3; ++view) {
        // Adding the negative total leaves no heart, which is what makes the game offer the
        // advertisement.
        Save().AddItem(GoodsType::Heart, -Save().GetTotalHeartCount());
        // The crash comes 0.2 seconds after the reward, so heart and view must be saved at once.
        // Otherwise the count would be 0 afterwards, or a fourth view would be allowed.
        Play("tap @start; tap @ad_heart; wait 6; tap @done; wait 0.2; crash; enter");
        EXPECT_EQ(Save().GetTotalHeartCount(), 1);
    }
    AskForAd();
    // The refusal comes within the call itself, with no step played in between.
    EXPECT_EQ(mDiary, "NOT_ENOUGH_REMAIN_COUNT ");
    Play("skip 1d; wait 2");
    EXPECT_EQ(Ads().GetRemainCount(AdApiType::STAGE_HEART), 3);
}

// The window stays open throughout. Taking five hearts must bring the button up, and the hearts
// that return within an hour must hide it again.
TEST_F(AdvertisementsTest, AHeartIsOfferedOnlyWhileThePlayerHasNone) {
    Begin("--reached 8");
    Play("enter; tap @start; wait 1; give heart -5; wait 0.1");
    const Ref<SceneObject> button = UIManager::Instance()
                                        ->FindUIWindow<UIWindowStageReady>(Inactive::Skip)
                                        ->Object()
                                        .FindChild("ad_heart", Depth::Descendants);
    EXPECT_TRUE(button->IsActive());
    Play("skip 1h; wait 0.1");
    EXPECT_FALSE(button->IsActive());
}

TEST_F(AdvertisementsTest, AWatchedAdvertisementBringsASpecialBlockAndOneContinue) {
    Begin("--reached 30");
    Play("enter; tap @start; tap @ad_booster; tap @start; wait 6; tap @done");
    WaitUntil([] { return Scene() == GameSceneType::StageScene; });
    // The reward is earned before the stage and stays on record while it is played. Losing the
    // stage uses it up.
    EXPECT_TRUE(Ads().GetAdRecord(AdApiType::STAGE_BOOSTER)->HasReward());
    Play("lose");
    EXPECT_FALSE(Ads().GetAdRecord(AdApiType::STAGE_BOOSTER)->HasReward());
    EXPECT_EQ(Ads().GetRemainCount(AdApiType::STAGE_BOOSTER), 2);

    const int64_t diamonds = Save().GetDiamondCount();
    Play("tap @ad; wait 6; tap @done; wait 1");
    // Going on gives five moves, and the diamonds stay as they were, since the advertisement has
    // paid.
    EXPECT_EQ(PuzzleStageManager::Instance()->CurrentLimit(), 5);
    EXPECT_EQ(Save().GetDiamondCount(), diamonds);
    EXPECT_EQ(Ads().GetRemainCount(AdApiType::STAGE_CONTINUE), 1);
    Play("wait 1; lose");
    // One view is left for the day, yet the second loss in the same stage offers none.
    EXPECT_FALSE(play::CanTap("ad"));
}

TEST_F(AdvertisementsTest, TheNextStageWaitsBehindTheCardBetweenStages) {
    Begin("--reached 34");
    Play("win; tap @next; wait 1; tap @start; wait 8");
    EXPECT_TRUE(Shows("stands in for an ad"));
    Play("tap @done");
    // The board takes moves only after the card is closed, and the music must be playing again by
    // then.
    WaitUntil([] { return PuzzleStageManager::Instance()->AwaitsMove(); });
    EXPECT_TRUE(Audio::Get().Music().IsPlaying());
}

// The win at stage 100 leads through the story to the lobby, where no card may follow. It isn't
// dropped, but comes when the next stage is started.
TEST_F(AdvertisementsTest, AfterASceneOfTheStoryTheCardWaitsForTheNextStage) {
    Begin("--reached 100 --lessons");
    Play("win; tap @home");
    WaitUntil([] { return Scene() == GameSceneType::LobbyScene; });
    Play("wait 4");
    EXPECT_FALSE(Shows("stands in for an ad"));
    Play("tap @start; wait 1; tap @start; wait 1");
    EXPECT_TRUE(Shows("stands in for an ad"));
}

} // namespace
} // namespace game
