/*
 * Opens the day's fortune cookies one after another and checks prize, waiting time and sale limit.
 * A prize is drawn with Draw and then sent with Crack, which succeeds when a cookie is ready and
 * the prize belongs to it.
 */
#include "game/events/fortune/Fortune.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/EventTest.h"

namespace game {
namespace {

class FortuneTest : public EventTest {
protected:
    static constexpr int kWait = 600;
    EventApiData& mProgress = StartEvent(LimitedEvent::FORTUNE, kWait);

    // Taken by value, so a test can send the same prize twice.
    bool Crack(RowRef<GachaTable> prize) { return Send(EventFortuneMsg{mProgress.eventId, std::move(prize)}); }
    RowRef<GachaTable> Draw() { return DrawFortune(mProgress.eventId); }
};

TEST_F(FortuneTest, EachCookieOfADayHoldsItsOwnPrizesAndLetsOneWaitForTheNext) {
    const RowList<EventFortuneTable> levels = FortuneLevels();
    for (const RowRef<EventFortuneTable>& level : levels) {
        ASSERT_EQ(FortuneStateOf(mProgress), FortuneState::Cookie);
        const RowRef<GachaTable> prize = Draw();
        EXPECT_EQ(prize->type, level->gachaType);
        const int64_t owned = Save().GetItemCount(prize->itemId);
        EXPECT_TRUE(Crack(prize));
        EXPECT_EQ(Save().GetItemCount(prize->itemId), owned + prize->count);
        EXPECT_FALSE(Crack(prize)) << "one cookie, one prize";
        // Waiting exactly `kWait` seconds must be enough, as the next round expects a cookie at
        // once.
        Skip(kWait);
    }
    EXPECT_EQ(FortuneStateOf(mProgress), FortuneState::SoldOut);
    EXPECT_FALSE(Crack(Draw()));

    Skip(kDay);
    // A new day starts at the first level again, so a prize of the last level's type is refused.
    EXPECT_FALSE(Crack(GameTableManager::Instance()->GetRandomGacha(levels.back()->gachaType)))
        << "that is in the last cookie";
    EXPECT_TRUE(Crack(Draw()));
}

} // namespace
} // namespace game
