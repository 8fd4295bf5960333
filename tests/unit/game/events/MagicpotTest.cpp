/*
 * Covers both halves of the magic pot: missions that give potions and prizes that cost them.
 * `kReagent` is the stock of potions, while `kBlocksToday` and `kStepsTakenToday` decide which
 * step can be claimed. The popup tests stop in the middle of the boiling to see when the price is
 * paid and when taps work again.
 */
#include "game/events/magicpot/Magicpot.h"
#include "game/events/magicpot/UIEventMagicpotPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace MagicpotProgress;

class MagicpotTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::MAGICPOT);
};

TEST_F(MagicpotTest, EachStepOfTheDaysBlocksGivesItsPotionsOnce) {
    struct Case {
        int blocks;
        int claims;
        std::pair<int64_t, int64_t> shown;
    };
    // The steps taken carry over between cases. At 450 blocks two steps are due, one per message,
    // and the third needs 800. At 900 that one is claimed, and the display stays at 800 of 800.
    for (const auto& [blocks, claims, shown] :
         {Case{149, 0, {149, 150}}, {450, 2, {450, 800}}, {799, 0, {799, 800}}, {900, 1, {800, 800}}}) {
        kBlocksToday.Set(mProgress, blocks);
        for (int claim = 0; claim < claims; ++claim)
            EXPECT_TRUE(Send(EventMagicPotAddMsg{mProgress.eventId, PotMission::Blocks}));
        EXPECT_FALSE(Send(EventMagicPotAddMsg{mProgress.eventId, PotMission::Blocks})) << blocks;
        const PotMissionState mission = GetPotMission(PotMission::Blocks, mProgress);
        EXPECT_EQ(std::pair(mission.done, mission.need), shown) << blocks;
    }
    EXPECT_EQ(kReagent.Of(mProgress), 30);

    // A claim from a popup that was opened yesterday.
    kStepsTakenToday.Set(mProgress, 0);
    // Yesterday's 900 blocks with no steps taken would allow a claim. The new day has to clear
    // them before the message is judged, so the stock stays at 30.
    SetDate(Now() + kDay);
    TimeManager::Instance()->SetRealServerTime(Now());
    Tick();
    EXPECT_FALSE(Send(EventMagicPotAddMsg{mProgress.eventId, PotMission::Blocks}));
    EXPECT_EQ(std::tuple(kReagent.Of(mProgress), kStepsTakenToday.Of(mProgress)), std::tuple(30, 0));
}

TEST_F(MagicpotTest, APrizeCostsItsPotionsAndIsThePlayersBeforeItCanBeSeen) {
    kReagent.Set(mProgress, 15);
    const int64_t gold = Save().GetGoldCount();
    auto& popup = OpenPopup<UIEventMagicpotPopup>(LimitedEvent::MAGICPOT);
    Tap(popup, "gold");
    TickFor(1);
    EXPECT_TRUE(UIUtils::GetClickLock());
    EXPECT_FALSE(PartOf(popup, "bubble").IsActive());
    TickFor(1.2f);
    EXPECT_TRUE(PartOf(popup, "bubble").IsActive());
    const int64_t won = Save().GetGoldCount() - gold;
    // The prize is random, so there is just a lower bound.
    EXPECT_GE(won, 50);
    // The prize costs 10 of the 15 potions, and the 5 left are too few for the message at the end.
    EXPECT_EQ(kReagent.Of(mProgress), 5);
    TickFor(1);
    EXPECT_TRUE(Windows().FindUIWindow<UIEventRewardPopup>(Inactive::Skip));
    EXPECT_FALSE(UIUtils::GetClickLock());
    EXPECT_FALSE(Send(
        EventMagicPotMsg{mProgress.eventId, kPotOfGold, GameTableManager::Instance()->GetRandomGacha(kPotOfGold)}));
    EXPECT_EQ(Save().GetGoldCount(), gold + won);
}

TEST_F(MagicpotTest, AWindowThatGoesWhileThePotBoilsCostsNothing) {
    kReagent.Set(mProgress, 20);
    auto& popup = OpenPopup<UIEventMagicpotPopup>(LimitedEvent::MAGICPOT);
    Tap(popup, "helpers");
    TickFor(1);
    // Hiding the popup after one second cuts the boiling short before anything is paid. The lock
    // must still be released, or taps would stay blocked.
    popup.Object().SetActive(false);
    TickFor(3);
    EXPECT_FALSE(UIUtils::GetClickLock());
    EXPECT_EQ(kReagent.Of(mProgress), 20);
}

} // namespace
} // namespace game
