/*
 * Checks the plain arithmetic behind the lists, without an engine: how many rows and columns of
 * clones a view needs, where an index stands, and when a view is pulled past an end. Positions are
 * centres, measured from the middle of the view with y upwards.
 */
#include "game/ui/list/ListGrid.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace engine;
using enum ListAxis;

TEST(ListGridTest, FitsItsClonesToTheView) {
    // In "a grid with gaps" the pitch is 100 by 100: 600 / 100 + 2 spare gives 8 rows, and 3
    // columns fit. Index 4 is row 1, column 1, hence {0, 150}. An item without a size takes the
    // view's height as its pitch, so index 4 stands at -4 * 600.
    const struct {
        std::string_view why;
        ListAxis axis;
        Vec2 view, item, gap;
        int extra, rows, columns;
        Vec2 first, fifth;
    } cases[] = {
        {"one column", Vertical, {400, 600}, {400, 100}, {}, 2, 8, 1, {0, 250}, {0, -150}},
        {"a grid with gaps", Vertical, {350, 600}, {90, 80}, {10, 20}, 2, 8, 3, {-100, 250}, {0, 150}},
        {"columns of two", Horizontal, {600, 250}, {100, 100}, {}, 1, 2, 7, {-250, 50}, {-50, 50}},
        {"6.5 rows are 6", Vertical, {400, 650}, {400, 100}, {}, 2, 8, 1, {0, 275}, {0, -125}},
        {"7.5 rows are 8", Vertical, {400, 750}, {400, 100}, {}, 2, 10, 1, {0, 325}, {0, -75}},
        {"too wide an item", Vertical, {400, 600}, {500, 100}, {}, 2, 8, 1, {0, 250}, {0, -150}},
        {"too large both ways", Horizontal, {100, 100}, {300, 300}, {}, 0, 1, 1, {100, 0}, {1300, 0}},
        {"an item without a size", Vertical, {400, 600}, {}, {}, 2, 3, 1, {0, 0}, {0, -2400}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.why);
        const ListGrid grid = ListGrid::Fit(c.axis, c.view, c.item, c.gap, c.extra);
        EXPECT_EQ(grid.rowCount, c.rows);
        EXPECT_EQ(grid.columnCount, c.columns);
        EXPECT_EQ(grid.PositionOf(0), c.first);
        EXPECT_EQ(grid.PositionOf(4), c.fifth);
    }
}

TEST(ListGridTest, TellsWhichEndIsPulledTooFar) {
    // 28 items in threes make 10 lines, 1000 long. A view of 300 may travel 700, plus the 50
    // allowed at either end, so -750 still passes and -751 doesn't.
    const struct {
        ListAxis axis;
        Vec2 center;
        std::optional<Pivot> end;
    } cases[] = {
        {Vertical, {0, 50}, {}},    {Vertical, {0, 51}, Pivot::Top},
        {Vertical, {0, -750}, {}},  {Vertical, {0, -751}, Pivot::Bottom},
        {Horizontal, {-50, 0}, {}}, {Horizontal, {-51, 0}, Pivot::Left},
        {Horizontal, {750, 0}, {}}, {Horizontal, {751, 0}, Pivot::Right},
    };
    for (const auto& c : cases) {
        const ListGrid grid = ListGrid::Fit(c.axis, {300, 300}, {100, 100}, {}, 2);
        // One coordinate is zero in each case, so the sum names the case.
        EXPECT_EQ(grid.OverPulledEnd(Rect::Around(c.center, {300, 300}), 28, 50), c.end) << c.center.x + c.center.y;
    }
}

} // namespace
} // namespace game
