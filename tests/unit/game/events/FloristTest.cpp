/*
 * Buys from the florist's offers, which cost flowers and have a limit for a day or for the whole
 * event. Prices and limits are read from the table, so new numbers there need no change here as
 * long as 1000 flowers pay for both offers up to their limits. One test sends messages, one taps
 * the popup and one checks where the list begins.
 */
#include "game/events/florist/Florist.h"

#include "engine/ui/ScrollView.h"
#include "game/events/florist/UIEventFloristPopup.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/list/UIListView.h"
#include "support/EventTest.h"

namespace game {
namespace {

using namespace FloristProgress;

class FloristTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::FLORIST, 1);

    static RowRef<EventFloristTable> Offer(LimitDayType limit) {
        // Takes the first row of that kind, or null if there is none. The tests use the result
        // unchecked, so the table needs both kinds.
        for (const RowRef<EventFloristTable>& offer : TableStore::Rows<EventFloristTable>()) {
            if (offer->limitType == limit) return offer;
        }
        return nullptr;
    }
    static bool Buy(const RowRef<EventFloristTable>& offer) { return Send(EventFloristMsg{offer}); }
};

TEST_F(FloristTest, AnOfferCostsFlowersUpToItsLimitWhichADayRenewsForDailyOnesOnly) {
    const auto daily = Offer(LimitDayType::Day);
    const auto once = Offer(LimitDayType::Once);
    kFlowers.Set(mProgress, once->price - 1);
    EXPECT_FALSE(Buy(once)) << "too dear";

    kFlowers.Set(mProgress, 1000);
    for (const auto& offer : {daily, once}) {
        for (int time = 0; time < offer->limitCount; ++time) EXPECT_TRUE(Buy(offer));
        EXPECT_FALSE(Buy(offer)) << "sold out";
    }
    EXPECT_EQ(kFlowers.Of(mProgress), 1000 - daily->price * daily->limitCount - once->price * once->limitCount);

    Skip(kDay);
    EXPECT_TRUE(Buy(daily));
    EXPECT_FALSE(Buy(once));
    Skip(6 * kDay);
    EXPECT_FALSE(Buy(Offer(LimitDayType::Day))) << "the event is over";
}

TEST_F(FloristTest, ATapBuysOnceAndAnOfferThatIsTooDearTakesNone) {
    const RowRef<EventFloristTable> offer = Offer(LimitDayType::Day);
    // Exactly enough for one purchase, so the second tap must leave both items and flowers alone.
    // It also relies on the first row of the popup being this daily offer.
    kFlowers.Set(mProgress, offer->price);
    auto& popup = OpenPopup<UIEventFloristPopup>(LimitedEvent::FLORIST);
    const int64_t owned = Save().GetItemCount(offer->itemId);
    Tap(popup, "0/buy");
    TickFor(0.5f);
    PressBack();
    TickFor(0.5f);
    Tap(popup, "0/buy");
    TickFor(0.5f);
    EXPECT_EQ(Save().GetItemCount(offer->itemId), owned + offer->itemCount);
    EXPECT_EQ(kFlowers.Of(mProgress), 0);
}

TEST_F(FloristTest, ItOpensWithTheFirstOffersWhereverItWasLeft) {
    const UIListView& offers =
        PartOf(OpenPopup<UIEventFloristPopup>(LimitedEvent::FLORIST), "offers").Get<UIListView>();
    // Kept from the first opening and read again after the second, which works because reopening
    // uses the same list object.
    const SceneObject& view = offers.GetScrollView()->Object();
    const float top = view.Position().y;
    offers.GetScrollView()->MoveRelative({0, 400});
    PressBack();
    Settle();
    OpenPopup<UIEventFloristPopup>(LimitedEvent::FLORIST);
    EXPECT_EQ(view.Position().y, top);
}

} // namespace
} // namespace game
