/*
 * Drives a list that shows thousands of items with a handful of clones, by scrolling, jumping,
 * springing, dragging, resizing and changing the count. Make builds a list from a Shape with a
 * filler that tags the clone and records the index. ScrollBy and Scrolled treat both directions
 * alike, and ShownRange checks the clones against their indexes while it reads them. Items have a
 * pitch of 100, so the expected numbers can be worked out by hand.
 */
#include "game/ui/list/UIListView.h"

#include "engine/core/Random.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIRoot.h"
#include "script/Player.h"
#include "support/EngineTest.h"

#include <fmt/ranges.h>

namespace game {
namespace {

using namespace engine;

constexpr Vec2 kMiddle{540, 960};

/// Items are 100 by 100.
struct Shape {
    std::string_view movement;
    // The size of the clipping panel, that is, of the visible part.
    std::string_view size;
    // Extra attributes for the UIListView tag itself.
    std::string_view fields;
    // Extra components for the object of the scroll view.
    std::string_view also;
};

// 600 / 100 visible rows and 2 spare ones make 8 clones.
constexpr Shape kColumn{"Vertical", "100,600"};
// One visible row and 2 spare ones, three abreast, make 9 clones.
constexpr Shape kThreeColumns{"Vertical", "300,100"};
constexpr Shape kRow{"Horizontal", "600,100"};

class UIListViewTest : public EngineTest {
protected:
    void Make(const Shape& shape, int count) {
        if (mList) mList->Object().Destroy();
        const std::string text = fmt::format(
            R"(<UIListView name="list" mScrollView="#view" mItem="#item" {}>
                 <Widget name="frame" size="100,800"/>
                 <ScrollView name="view" movement="{}">
                   <also><Panel clipping="Soft" size="{}"/>{}</also>
                   <Widget name="item" size="100,100"/>
                 </ScrollView>
               </UIListView>)",
            shape.fields, shape.movement, shape.size, shape.also);
        mList = Instantiate<UIListView>(*Prefab::FromText(text), &UIRoot::Get().Object());
        // Set before Init, so that the first clones are filled by it too and bear the tags that
        // ShownRange compares.
        mList->OnUpdateItem = [this](int index, SceneObject& item) {
            item.SetTag(std::to_string(index));
            mFilled.push_back(index);
        };
        mList->Init(count);
        // Forgets the first filling; the tests look at what is filled later.
        mFilled.clear();
    }

    ScrollView& View() const { return *mList->GetScrollView(); }
    // Onward means up in a column and to the left in a row. The other coordinate stays 0, so the
    // difference serves both.
    float Scrolled() const { return View().Object().Position().y - View().Object().Position().x; }
    // Offers the move on both axes; the view takes the one that it scrolls along.
    void ScrollBy(float onward) const { View().MoveRelative({-onward, onward}); }

    /// "2-9": the indexes of the clones that are shown. Each must bear its index, be filled for it and stand there.
    std::string ShownRange() const {
        std::vector<int> shown;
        for (const SceneObject& item : mList->ItemParent()->Children()) {
            // Passes over the template item and the clones that have no index at the moment.
            if (!item.IsActive()) continue;
            const int index = shown.emplace_back(std::stoi(item.Name()));
            EXPECT_EQ(item.Tag(), item.Name());
            EXPECT_EQ(item.Position(), mList->GetIndexPos(index));
            EXPECT_EQ(mList->GetItemObject(index), &item);
        }
        if (shown.empty()) return "";
        const auto [first, last] = std::ranges::minmax(shown);
        // Fails on a gap as well as on an index shown twice.
        EXPECT_EQ(last - first + 1, std::ssize(shown));
        return fmt::format("{}-{}", first, last);
    }

    Ref<UIListView> mList;
    std::vector<int> mFilled;
};

TEST_F(UIListViewTest, RecyclesWholeLinesAndFillsOnlyThose) {
    // One row before the view is kept: at 220 row 2 is topmost and the clones begin at 1, within
    // the limits of the list. With ten items in threes the last three rows begin at index 3, so
    // after 300 the range is 3-9 and only 9 had to be filled.
    const struct {
        std::string_view why;
        Shape shape;
        int count;
        std::vector<float> moves;
        int clones;
        std::string_view shown;
        std::string_view filledByLastMove;
    } cases[] = {
        {"fewer items than clones", kColumn, 3, {0}, 8, "0-2", ""},
        {"none at all", kColumn, 0, {0}, 8, "", ""},
        {"within the spare rows", kColumn, 100, {150}, 8, "0-7", ""},
        {"one pitch, one row", kColumn, 100, {120, 100}, 8, "1-8", "8"},
        {"and back", kColumn, 100, {120, 100, -100}, 8, "0-7", "0"},
        {"sideways", kRow, 100, {120, 200}, 8, "2-9", "8 9"},
        {"a last row that isn't full", kThreeColumns, 10, {300}, 9, "3-9", "9"},
        {"back from there", kThreeColumns, 10, {300, -300}, 9, "0-8", "0 1 2"},
        {"pulled past the start", kColumn, 100, {-400}, 8, "0-7", ""},
        {"pulled past the end", kColumn, 10, {900}, 8, "2-9", "8 9"},
        {"a leap", kColumn, 10'000, {500'000}, 8, "4999-5006", "4999 5000 5001 5002 5003 5004 5005 5006"},
        {"a view of its own",
         {"Vertical", "100,600", R"(mViewSizeCustom="#frame")"},
         100,
         {300, 100},
         10,
         "2-11",
         "11"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.why);
        Make(c.shape, c.count);
        for (const float move : c.moves) {
            mFilled.clear();
            ScrollBy(move);
        }
        // The template item is a child as well, hence the one more.
        EXPECT_EQ(mList->ItemParent()->Children().Count(), c.clones + 1);
        EXPECT_EQ(ShownRange(), c.shown);
        EXPECT_EQ(fmt::to_string(fmt::join(mFilled, " ")), c.filledByLastMove);
    }
}

TEST_F(UIListViewTest, JumpsToAnIndexAsFarAsTheListGoes) {
    const struct {
        Shape shape;
        int index;
        CountFrom from;
        float scrolled;
        std::string_view shown;
    } cases[] = {
        {kColumn, 40, CountFrom::Start, 4000, "39-46"},
        {kColumn, -3, CountFrom::Start, 0, "0-7"},
        {kColumn, 98, CountFrom::Start, 9400, "92-99"},
        {kColumn, 10, CountFrom::End, 8400, "83-90"},
        {kColumn, 98, CountFrom::End, 0, "0-7"},
        {kRow, 98, CountFrom::Start, 9400, "92-99"},
        {kThreeColumns, 40, CountFrom::Start, 1300, "36-44"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.shown);
        Make(c.shape, 100);
        // Leaves a spring under way, which the jump has to stop; the two ticks would show it still
        // pulling.
        mList->SetFocus(70, 10);
        mList->SetFocusImmediate(c.index, c.from);
        Tick(2);
        EXPECT_EQ(Scrolled(), c.scrolled);
        EXPECT_EQ(ShownRange(), c.shown);
    }
}

TEST_F(UIListViewTest, SpringsToAnIndexWithinTheCount) {
    Make(kColumn, 10'000);
    // 10'003 lies beyond the count and ends at 1'000'000 - 600; a negative index ends at 0.
    for (const auto& [index, scrolled] : {std::pair(40, 4000), {10'003, 999'400}, {-5, 0}}) {
        bool arrived = false;
        mList->SetFocus(index, 10, [&] { arrived = true; });
        EXPECT_TRUE(TickUntil([&] { return arrived; }, 3));
        EXPECT_EQ(Scrolled(), scrolled);
        EXPECT_NE(mList->GetItemObject(scrolled / 100), nullptr);
    }
}

TEST_F(UIListViewTest, FollowsItsViewWhenThatIsResized) {
    Make(kColumn, 100);
    // A height of 1000 gives 10 + 2 rows. 300 by 200 gives 3 columns of 2 + 2 rows, again 12
    // clones, and a height of 300 gives 5.
    for (const auto& [size, shown] : {std::pair(Vec2{100, 1000}, "0-11"), {{300, 200}, "0-11"}, {{100, 300}, "0-4"}}) {
        View().GetPanel().SetArea(Rect::Around({}, size));
        Tick(2);
        EXPECT_EQ(ShownRange(), shown);
        EXPECT_EQ(mList->GetIndexPos(0), (Vec2{100 - size.x, size.y - 100} / 2));
    }
    mList->SetFocusImmediate(99, CountFrom::Start);
    // The view stood at 10000 - 300 = 9700. The higher one can go no further than 9000, so the
    // list has to pull it back.
    View().GetPanel().SetArea(Rect::Around({}, {100, 1000}));
    Tick(2);
    EXPECT_EQ(Scrolled(), 9000);
    EXPECT_EQ(ShownRange(), "88-99");
}

TEST_F(UIListViewTest, TheCustomScrollViewGoesOnlyAsFarAsItsChosenObject) {
    auto& view = *Instantiate<ScrollView>(*Prefab::FromText(R"(<UIScrollViewCustom movement="Vertical" mTrBound="#map">
        <also><Panel clipping="Soft" size="100,600"/></also>
        <Widget name="map" size="100,1000"/><Widget name="clouds" size="100,5000"/>
    </UIScrollViewCustom>)"),
                                          &UIRoot::Get().Object());
    // The map exceeds the view by 400, half of it below, so 200 is the limit. If the clouds
    // counted, (5000 - 600) / 2 = 2200 would allow the whole move.
    view.MoveRelative({0, 2000});
    view.RestrictWithinBounds(Arrive::AtOnce);
    EXPECT_EQ(view.Object().Position().y, 200);
}

TEST_F(UIListViewTest, TheCustomSpringTakesWholeStepsAndWithoutStrengthLandsInItsSecondTick) {
    Make({"Vertical", "100,600", "", "<SpringPanelCustom/>"}, 100);
    // Strength 0 means no gliding: nothing moves in the first tick, and the second goes straight
    // to 7 * 100.
    mList->SetFocus(7, 0);
    Tick();
    EXPECT_EQ(Scrolled(), 0);
    Tick();
    EXPECT_EQ(Scrolled(), 700);

    mList->SetFocus(3, 10);
    EXPECT_TRUE(TickUntil([&] {
        // Checked at each tick on the way, not just on arrival.
        EXPECT_EQ(Scrolled(), std::round(Scrolled()));
        return !View().MovingSpring();
    }));
    EXPECT_EQ(Scrolled(), 300);
}

TEST_F(UIListViewTest, CanBeDraggedOnlyWhileItIsLongAndKeepsWithinAShrinkingCount) {
    Make(kColumn, 3);
    EXPECT_FALSE(View().IsEnabled());
    mList->SetItemCount(100, Refill::Now);
    EXPECT_TRUE(View().IsEnabled());

    ScrollBy(5000);
    // 20 items end at 2000 - 600 = 1400, so the view is brought back from 5000. Two items don't
    // fill it, so it returns to 0 and can't be dragged.
    mList->SetItemCount(20, Refill::Now);
    EXPECT_EQ(Scrolled(), 1400);
    EXPECT_EQ(ShownRange(), "12-19");
    mList->SetItemCount(2, Refill::Now);
    EXPECT_EQ(Scrolled(), 0);
    EXPECT_EQ(ShownRange(), "0-1");
    EXPECT_FALSE(View().IsEnabled());
}

TEST_F(UIListViewTest, ResetStartsOverUnlessItIsAlwaysDraggable) {
    Make(kColumn, 100);
    ScrollBy(5000);
    // The clones have moved on to later rows, so the first item has no object now.
    EXPECT_EQ(mList->GetItemObject(0), nullptr);
    mList->Reset();
    EXPECT_EQ(Scrolled(), 0);
    EXPECT_EQ(ShownRange(), "0-7");

    mList->SetAlwaysDragable();
    ScrollBy(120);
    // Three items would otherwise bring the view back to 0 and switch it off; here both this and
    // the Reset leave it at 120.
    mList->SetItemCount(3, Refill::Now);
    mList->Reset();
    EXPECT_TRUE(View().IsEnabled());
    EXPECT_EQ(Scrolled(), 120);
}

TEST_F(UIListViewTest, TheFillerMayChangeTheCountOrClearTheList) {
    Make(kColumn, 2);
    // The filler copied here is the one from Make, taken before this assignment replaces it, so
    // the call doesn't lead back into itself.
    mList->OnUpdateItem = [&, fill = mList->OnUpdateItem](int index, SceneObject& item) {
        fill(index, item);
        mList->SetItemCount(std::max(mList->GetItemCount(), index + 2), Refill::Now);
        if (index == 50) mList->Clear();
    };
    mList->Refresh(KeepInBounds::Yes);
    // Each filling raises the count to index + 2, from within the refill. The eight clones are
    // still filled once each, and index 7 leaves the count at 9.
    EXPECT_EQ(mFilled, (std::vector{0, 1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(mList->GetItemCount(), 9);

    // The list grows ahead of the scrolling until index 50 clears it. The moves after that must
    // find nothing to fill.
    for (int row = 0; row < 60; ++row) ScrollBy(100);
    EXPECT_EQ(mFilled.back(), 50);
    EXPECT_EQ(ShownRange(), "");
}

TEST_F(UIListViewTest, EachMoveTellsThePulledEndAndTheMiddlemostItem) {
    Make({"Vertical", "100,600", R"(mCenterScale="1.2")"}, 100);
    std::vector<Pivot> ends;
    std::string middlemost;
    mList->mOnScrollOff = [&](Pivot end) { ends.push_back(end); };
    mList->mCallbackCenter = [&](SceneObject& item, int place) { middlemost += place == 0 ? item.Name() + " " : ""; };
    // The view stands at -40, -60, -80 and 920. 50 past the start is allowed, so the second and
    // third report the top. The middle lies 300 further on, at 260, 240, 220 and 1220, which are
    // items 2, 2, 2 and 12.
    for (const float move : {-40, -20, -20, 1000}) ScrollBy(move);
    EXPECT_EQ(ends, (std::vector{Pivot::Top, Pivot::Top}));
    EXPECT_EQ(middlemost, "2 2 2 12 ");
}

TEST_F(UIListViewTest, AHeaderStandsOnTheFirstRowAndCanBeScrolledTo) {
    Make(kColumn, 100);
    SceneObject& header = SceneObject::Create("header", mList->ItemParent());
    header.Add<Widget>().SetSize({100, 80});
    mList->ShowAddObject(&header, Shown::Yes);
    // The first item's upper edge is at 300, and half of the header's 80 comes on top of it.
    EXPECT_NEAR(header.Position().y, 340, 0.01);
    mList->ScrollFirstItemMovePos();
    EXPECT_NEAR(Scrolled(), -80, 0.01);
    mList->ShowAddObject(&header, Shown::No);
    // Hiding the header takes back the 80 scrolled for its sake.
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(UIListViewTest, GainsClonesForAHigherViewAndLosesThemOnlyWhenAsked) {
    Make(kColumn, 100);
    // 600 * 1.5 = 900 needs 9 + 2 clones. The smaller scale afterwards keeps all eleven.
    mList->UpdateScale(1.5f);
    EXPECT_EQ(ShownRange(), "0-10");
    mList->UpdateScale(0.5f);
    EXPECT_EQ(ShownRange(), "0-10");

    // Without this handler the list isn't told of the move through it, so the new range must come
    // from UpdateScroll.
    View().GetPanel().onClipMove = {};
    ScrollBy(1000);
    mList->UpdateScroll(3);
    EXPECT_EQ(mList->ScrollShowMaxItemCount(), 8);
    EXPECT_EQ(ShownRange(), "9-16");
}

TEST_F(UIListViewTest, PagesTurnByIndexThroughRecycledClones) {
    Make({"Horizontal", "100,100", "", R"(<UICustomListViewCenterOnChild listView="#list" nextPageThreshold="20"/>)"},
         6);
    Tick();
    std::string pages;
    // 30 is less than half a page but more than the threshold of 20, so each drag turns one page.
    // The sixth finds no page after 5 and stays there.
    for (const float drag : {-30, -30, -30, -30, -30, -30, 30, 30}) {
        player::Drag(kMiddle, kMiddle + Vec2{drag, 0}, 0.5f);
        TickFor(1);
        pages += View().Object().Get<CenterOnChild>().CenteredObject()->Name();
    }
    EXPECT_EQ(pages, "12345543");
    EXPECT_NEAR(Scrolled(), 300, 0.01);

    mList->SetFocusImmediate(1, CountFrom::Start);
    player::Drag(kMiddle, kMiddle - Vec2{30, 0}, 0.5f);
    TickFor(1);
    EXPECT_NEAR(Scrolled(), 200, 0.01) << "it counts on from where it was put";
}

TEST_F(UIListViewTest, HoweverItIsThrownAboutTheViewIsCoveredAndComesToRestWithinBounds) {
    Make(kColumn, 10'000);
    Random random;
    for (int round = 0; round < 60; ++round) {
        if (round % 5 == 0)
            mList->SetFocusImmediate(random.Range(0, 20), round % 2 ? CountFrom::End : CountFrom::Start);
        // At least 7 items, so that the list stays longer than its view of 600 and can still be
        // dragged.
        if (round % 7 == 6) mList->SetItemCount(random.Range(7, 20'000), Refill::Now);
        const float drag = random.Range(50.0f, 800.0f) * (random.Range(0, 2) == 0 ? 1.0f : -1.0f);
        player::Drag(kMiddle, kMiddle + Vec2{0, drag}, random.Range(0.05f, 0.5f));
        bool stopped = false;
        View().onStoppedMoving = [&] { stopped = true; };
        ASSERT_TRUE(TickUntil([&] {
            // One unit inside either edge of the view. The index is checked against the count
            // first, since the view may be pulled past an end at that moment.
            for (const float edge : {1.0f, 599.0f})
                EXPECT_TRUE(mList->GetItemObject(mList->FocusIndexCheck(static_cast<int>((Scrolled() + edge) / 100))));
            return stopped;
        })) << "at "
            << Scrolled() << " of " << mList->GetContentsSize() << " in round " << round;
        // Half a unit of tolerance on either side of the range from 0 to the contents' size less
        // 600.
        ASSERT_GT(Scrolled(), -0.5f);
        ASSERT_LT(Scrolled(), mList->GetContentsSize() - 599.5f);
    }
}

TEST_F(UIListViewTest, OneThatWasEmptyBeginsAtItsFirstItem) {
    Make(kColumn, 50);
    const std::string atTheBeginning = ShownRange();
    const float scrolled = Scrolled();
    // Reset and the refill start from a list without items. The place they lead to must be the one
    // that a list filled from the outset has.
    Make(kColumn, 0);
    mList->Reset();
    mList->SetItemCount(50, Refill::Now);
    EXPECT_EQ(ShownRange(), atTheBeginning);
    EXPECT_EQ(Scrolled(), scrolled);
}

} // namespace
} // namespace game
