/*
 * Draws from a machine of six capsules a day, three turns for quests and three for advertisements.
 * The tests set the day's quest count directly, then draw with Draw or through the popup. `kDrawn`
 * records the capsules already out, and the tests use it to find the prize and to see that none
 * repeats.
 */
#include "game/events/capsule/Capsule.h"
#include "game/events/capsule/UIEventCapsulePopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace CapsuleProgress;

class CapsuleTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::CAPSULE);

    /// Whether it has dropped one.
    bool Draw(CapsuleTurn turn) {
        // The capsule is picked before the message is judged, so refused turns pick one too, even
        // when the machine is empty.
        return Send(EventCapsuleMsg{mProgress.eventId, turn, PickCapsule(mProgress.eventId)});
    }
    bool HasNews() { return IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::CAPSULE)); }
};

TEST_F(CapsuleTest, QuestsAndAdvertisementsBringEachCapsuleOnceADay) {
    struct Case {
        int quests;
        int turns;
    };
    // The count rises over one day and used turns stay used: 1 quest gives a turn, 2 give no new
    // one, 3 give the second and 9 the last.
    for (const auto& [quests, turns] : {Case{0, 0}, {1, 1}, {2, 0}, {3, 1}, {9, 1}}) {
        kQuestsToday.Set(mProgress, quests);
        // The badge stands for quest turns: with 0 quests it is off although the advertisement
        // turns are still unused.
        EXPECT_EQ(HasNews(), turns > 0) << quests;
        EXPECT_EQ(Draw(CapsuleTurn::Quests), turns > 0) << quests;
    }
    for (int ad = 0; ad < 3; ++ad) EXPECT_TRUE(Draw(CapsuleTurn::Ad));
    EXPECT_FALSE(HasNews());
    EXPECT_FALSE(Draw(CapsuleTurn::Ad));
    // A sorted copy, because the order of drawing is random and the progress itself should stay as
    // it is.
    std::vector<int64_t> drawn(kDrawn.Of(mProgress).begin(), kDrawn.Of(mProgress).end());
    std::ranges::sort(drawn);
    EXPECT_EQ(drawn, (std::vector<int64_t>{1001, 1002, 1003, 1004, 1005, 1006}));

    Skip(kDay);
    EXPECT_TRUE(Draw(CapsuleTurn::Ad));
    kQuestsToday.Set(mProgress, 1);
    Skip(6 * kDay);
    EXPECT_FALSE(Draw(CapsuleTurn::Quests)) << "the event is over";
}

TEST_F(CapsuleTest, APrizeIsThePlayersBeforeItsCapsuleSplitsAndStaysSoOverMidnight) {
    kQuestsToday.Set(mProgress, 1);
    auto& popup = OpenPopup<UIEventCapsulePopup>(LimitedEvent::CAPSULE);
    Tap(popup, "turn");
    TickFor(1);
    EXPECT_TRUE(UIUtils::GetClickLock());
    // Fatal on failure, since the next line reads the first element.
    ASSERT_EQ(kDrawn.Of(mProgress).size(), 1);
    const auto prize = TableStore::GetNullableData<EventCapsuleTable>(static_cast<int>(kDrawn.Of(mProgress)[0]));
    const int64_t owned = Save().GetItemCount(prize->rewardId);
    EXPECT_GE(owned, prize->rewardCount);

    // Midnight falls while the capsule is still closed. The prize was looked up before this
    // because the new day refills the machine.
    Skip(kDay);
    TickFor(1.5f);
    EXPECT_TRUE(Windows().FindUIWindow<UIEventRewardPopup>(Inactive::Skip));
    EXPECT_FALSE(UIUtils::GetClickLock());
    EXPECT_EQ(Save().GetItemCount(prize->rewardId), owned);
    EXPECT_TRUE(PartOf(popup, "toy_6").IsActive()) << "the new day's machine is full";
    EXPECT_FALSE(PartOf(popup, "turn").IsActive());
}

TEST_F(CapsuleTest, AfterTheDaysTurnsAFullBarOwesNobodyAnother) {
    kQuestsToday.Set(mProgress, 5);
    // Five quests are enough for all three turns, so the popup has to point to tomorrow and not
    // ask for more quests.
    for (int turn = 0; turn < 3; ++turn) EXPECT_TRUE(Draw(CapsuleTurn::Quests));
    auto& popup = OpenPopup<UIEventCapsulePopup>(LimitedEvent::CAPSULE);
    EXPECT_TRUE(PartOf(popup, "quests/tomorrow").IsActive());
    EXPECT_FALSE(PartOf(popup, "quests/no_turn").IsActive());
}

TEST_F(CapsuleTest, ATapAfterTheEndSaysSoAndClosesThePopup) {
    kQuestsToday.Set(mProgress, 1);
    auto& popup = OpenPopup<UIEventCapsulePopup>(LimitedEvent::CAPSULE);
    // The clock alone is moved and the tap follows directly, so the tap itself has to find that
    // the event is over.
    TimeManager::Instance()->SetRealServerTime(Now() + 6 * kDay);
    Tap(popup, "turn");
    EXPECT_TRUE(Shows("This event has ended."));
    PressBack();
    TickFor(0.5f);
    EXPECT_FALSE(popup.Object().IsActive());
    EXPECT_TRUE(kDrawn.Of(mProgress).empty());
}

} // namespace
} // namespace game
