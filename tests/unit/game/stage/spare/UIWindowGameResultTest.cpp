#include "game/stage/spare/UIWindowGameResult.h"

#include "app/standins/AdStandIn.h"
#include "engine/net/Network.h"
#include "game/ads/AdManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/stage/spare/OtherEndings.h"
#include "support/ScriptedServer.h"
#include "support/StageTest.h"

namespace game {
namespace {

using UIWindowGameResultTest = StageTest;

TEST_F(UIWindowGameResultTest, CountsThePointsOfAChallengeAndCloses) {
    CallBackStageEnd(AfterLoss::Retry,
                     {.mMode = StageModeType::Challenge, .mResult = kStageWon, .mScore = 12340, .mEvnetScore = 1234},
                     Note("told"));
    EXPECT_EQ(TakeDiary(), "told");
    auto& window = WaitFor<UIWindowGameResult>();
    // The points are counted up, so the full number must not stand there at once, but after half a
    // second.
    EXPECT_FALSE(Shows("12,340"));
    TickFor(0.5f);
    EXPECT_TRUE(Shows("12,340"));
    EXPECT_TRUE(Shows("(+1,234)"));
    window.Close();
    Settle();
    EXPECT_FALSE(Shown<UIWindowGameResult>());
}

TEST_F(UIWindowGameResultTest, AfterAFirstClearAnAdvertisementPaysGoldOnce) {
    Network::Get().Install(std::make_shared<ScriptedServer>());
    AdManager::Instance()->Initialize(std::make_unique<AdStandIn>(AdStandInMode::Fills));
    // Sent before the result window opens, so the window finds the advertisement ready to offer.
    UIEvent::Invoke<EventAdCountsRenewed>(BoolEventData{true});
    const int64_t gold = Save().GetGoldCount();

    CallBackStageEnd(AfterLoss::Retry, {.mFirstClear = true, .mResult = kStageWon, .mStageId = kFirstNormalStage}, {});
    auto& window = WaitFor<UIWindowGameResult>();
    TickFor(1);
    Tap(window, "ad");
    auto& card = WaitFor<UIAdStandIn>();
    TickFor(5);
    Tap(card, "done");
    Settle();
    EXPECT_EQ(Save().GetGoldCount(), gold + 50);
    // With the button hidden the fifty gold can't be collected again.
    EXPECT_FALSE(PartOf(window, "ad").IsActive());
}

} // namespace
} // namespace game
