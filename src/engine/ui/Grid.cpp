/*
 * Lays out the active children in rows, from the top left, around a pivot at the object's origin.
 * Reposition gathers and sorts the items, sizes each column and row by its largest item, and then
 * places the items one by one.
 */
#include "engine/ui/Grid.h"

#include "engine/core/Describe.h"
#include "engine/ui/Bounds.h"

#include <numeric>

namespace engine {
namespace {

float LengthOf(const std::vector<float>& cells, float gap) {
    // Gaps lie only between cells: three of 100 with a gap of 10 make 320.
    return cells.empty() ? 0 : std::reduce(cells.begin(), cells.end()) + gap * static_cast<float>(cells.size() - 1);
}

} // namespace

DESCRIBE(Grid) {
    type.Field("columns", &Grid::mColumns);
    type.Field("cell", &Grid::mCell);
    type.Field("gap", &Grid::mGap);
    type.Field("pivot", &Grid::mPivot);
    type.Field("byName", &Grid::mByName);
    type.Field("always", &Grid::mAlways);
    OPERATION(Reposition);
}

void Grid::OnActivated() {
    Reposition();
    // Comes after Reposition, which clears mDue.
    RepositionSoon();
}

void Grid::LateUpdate() {
    if (mDue || mAlways) Reposition();
}

void Grid::GatherItems() {
    // An axis whose cell size is 0 is measured from the widgets. On a fixed axis the measured size
    // and centre are multiplied away, so the child's origin goes to the middle of the cell.
    const Vec2 measured{mCell.x == 0 ? 1.0f : 0.0f, mCell.y == 0 ? 1.0f : 0.0f};
    mItems.clear();
    for (SceneObject& child : Object().Children()) {
        if (!child.IsActiveSelf()) continue;
        const Rect own = Transform::From({}, child.Rotation(), child.Scale()).Bounds(WidgetBounds(child));
        mItems.push_back({&child, Rect::Around(own.Center() * measured, own.Size() * measured + mCell)});
    }
    if (comesBefore)
        std::ranges::stable_sort(mItems, comesBefore, [](const Item& item) -> auto& { return *item.object; });
    else if (mByName)
        std::ranges::stable_sort(mItems, {}, [](const Item& item) -> auto& { return item.object->Name(); });
}

void Grid::Reposition() {
    mDue = false;
    GatherItems();
    // No column count means a single row. At least one column is kept even without items, since it
    // is divided by below.
    const size_t columns =
        std::max<size_t>(mColumns > 0 ? std::min<size_t>(mColumns, mItems.size()) : mItems.size(), 1);
    mWidths.assign(columns, 0);
    // Rounds up: 7 items in 3 columns need 3 rows.
    mHeights.assign((mItems.size() + columns - 1) / columns, 0);
    for (size_t i = 0; i < mItems.size(); ++i) {
        mWidths[i % columns] = std::max(mWidths[i % columns], mItems[i].bounds.Size().x);
        mHeights[i / columns] = std::max(mHeights[i / columns], mItems[i].bounds.Size().y);
    }
    mSize = {LengthOf(mWidths, mGap.x), LengthOf(mHeights, mGap.y)};

    // With a central pivot and a size of 320 by 100 this is (-160, 50); rows go down from there.
    const Vec2 topLeft = mSize * (Vec2{0, 1} - FractionOf(mPivot));
    Vec2 corner = topLeft;
    for (size_t i = 0; i < mItems.size(); ++i) {
        const Vec2 cell{mWidths[i % columns], mHeights[i / columns]};
        // Taking off the centre of the bounds puts what is seen in the middle of the cell,
        // wherever the child's own origin lies.
        mItems[i].object->SetPosition(corner + Vec2{cell.x, -cell.y} / 2 - mItems[i].bounds.Center());
        corner.x += cell.x + mGap.x;
        if ((i + 1) % columns == 0) corner = {topLeft.x, corner.y - cell.y - mGap.y};
    }
}

} // namespace engine
