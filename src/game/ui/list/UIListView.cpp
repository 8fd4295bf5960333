/*
 * Builds the list and keeps its grid, clones and scroll view in agreement. `Init` fits a grid to
 * the view, clones the item until the grid is full, and resets; later changes of count, size or
 * origin update the same state and end in a refresh or a reset. The clones are few, so the area of
 * all items is reserved with the scroll view, which is how it learns the list's true length.
 * Filling and shifting the clones is left to `UpdateScroll` and `FillStaleClones`.
 */
#include "game/ui/list/UIListView.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"

namespace game {

using namespace engine;

DESCRIBE(UIListView) {
    FIELD(mScrollView);
    FIELD(mScrollbar).Optional();
    FIELD(mItem);
    FIELD(mItemPadding);
    FIELD(mAddRowORColumn);
    FIELD(mIsUseCustomInitPos);
    FIELD(mInitPosition_custom);
    FIELD(mItemParent_custom).Optional();
    FIELD(mIsAlwaysDragable);
    FIELD(mCenterScale);
    FIELD(mOuterScale);
    FIELD(mViewSizeCustom).Optional();
    FIELD(mScrollOverValue);
    OPERATION(DragToInitPos);
    OPERATION(ScrollFirstItemMovePos);
}

void UIListView::Init(Vec2 itemSize, int itemCount, ItemSize sizing, int addRowORColumn) {
    Clear();
    mGetItemCount = itemCount;
    mAddRowORColumn = addRowORColumn;
    // The count is kept even so, but without these two no clones are made, and most other methods
    // then do nothing.
    if (!mScrollView || !mItem) return;

    // Holds a link, not a bare pointer, because the panel may outlive the list.
    mScrollView->GetPanel().onClipMove = [list = Link<UIListView>(*this)] {
        if (list) list->OnClipMove();
    };
    mScrollView->onStoppedMoving = OnStopMoving;
    if (mScrollbar) mScrollView->SetScrollBar(*mScrollbar);
    // The item serves as a pattern and stays hidden; `AddClones` activates each copy.
    mItem->SetActive(false);

    // Must come before the grid is fitted, which reads sizes that anchors may set.
    Anchor::UpdateDownTo(mScrollView->Object());
    // A scroll view that moves in neither of these two ways leaves the axis as it was.
    ListAxis axis = mGrid.axis;
    if (mScrollView->GetMovement() == Movement::Horizontal) axis = ListAxis::Horizontal;
    if (mScrollView->GetMovement() == Movement::Vertical) axis = ListAxis::Vertical;
    if (sizing == ItemSize::Measured) itemSize = MeasureItem(itemSize);
    FitGrid(axis, itemSize);
    AddClones();
    Reset();
}

void UIListView::FitGrid(ListAxis axis, Vec2 itemSize) {
    mFittedClip = mScrollView->GetPanel().Area().Size();
    mGrid = ListGrid::Fit(axis, ViewSize(), itemSize, mItemPadding, mAddRowORColumn);
    // Replaces the fitted origin, so a custom one outlasts each refit.
    if (mIsUseCustomInitPos) mGrid.initPosition = mInitPosition_custom;
}

void UIListView::LateUpdate() {
    if (mlistItem.empty() || !mScrollView || !mItem) return;
    // An anchor's rounding, while a window swings open, is no resizing.
    if ((mScrollView->GetPanel().Area().Size() - mFittedClip).Length() < 1) return;
    FitGrid(mGrid.axis, mGrid.itemSize);
    // Removes surplus clones from the end. If there are too few instead, `AddClones` makes up the
    // number.
    for (; ScrollShowMaxItemCount() > mGrid.MaxItemCount(); mlistItem.pop_back()) {
        if (mlistItem.back().mGameObject) mlistItem.back().mGameObject->Destroy();
    }
    AddClones();
    // Pitch and items per line may have changed, so all clones are placed anew, counting from 0.
    // `Refresh` then shifts them to where the view stands.
    for (int index = 0; ListViewItem & item : mlistItem) Place(item, index++);
    Refresh(KeepInBounds::Yes);
}

Vec2 UIListView::ViewSize() const {
    const Vec2 clip = mScrollView->GetPanel().Area().Size();
    return {clip.x, mViewSizeCustom ? mViewSizeCustom->Size().y : clip.y};
}

Vec2 UIListView::MeasureItem(Vec2 fallback) const {
    // Includes inactive widgets, because `Init` has already switched the item off.
    const Vec2 size = WidgetBounds(*mItem, Inactive::Include).Size();
    if (size != Vec2{}) return size;
    const Widget* own = mItem->Find<Widget>();
    return own && own->Size() != Vec2{} ? own->Size() : fallback;
}

void UIListView::AddClones() {
    while (ScrollShowMaxItemCount() < mGrid.MaxItemCount()) {
        // Continues after the last clone: if that stands for 12, the next gets 13, which keeps the
        // indexes free of gaps.
        const int index = mlistItem.empty() ? 0 : mlistItem.back().mIndex + 1;
        SceneObject& clone = Clone(*mItem, ItemParent(), [this](SceneObject& copy) {
            copy.SetRotation(0);
            copy.SetScale(1);
            copy.SetLayerWithDescendants(ItemParent()->GetLayer());
            copy.GetOrAdd<Panel>(); // With quads of its own, filling it leaves its neighbours' alone.
            copy.SetActive(true);
        });
        Place(mlistItem.emplace_back(index, clone), index);
    }
}

void UIListView::Clear() {
    // The list is emptied first, so whatever the destruction sets off finds no clones in it.
    for (const ListViewItem& item : std::exchange(mlistItem, {})) {
        if (item.mGameObject) item.mGameObject->Destroy();
    }
    if (mScrollView) mScrollView->Reserve(std::nullopt);
}

void UIListView::SetItemCount(int count, Refill refill) {
    const bool wasEmpty = std::exchange(mGetItemCount, count) == 0;
    // Going from 0 to 30 resets the view, from 30 to 31 refreshes it where it is. With
    // `Refill::Later` just the reserved area changes, and the clones stay as they are until the
    // next scroll or refresh.
    if (wasEmpty && refill == Refill::Now) Reset(); // An empty list has no beginning at which its view could stand.
    else if (refill == Refill::Now) Refresh(KeepInBounds::Yes);
    else ReserveContents();
}

void UIListView::Reset() {
    if (mlistItem.empty()) return;
    for (int index = 0; ListViewItem & item : mlistItem) Place(item, index++);
    // Not `UpdateScroll`, which would follow a view that may still stand far down the list. That
    // call comes below, once the position has been reset.
    FillStaleClones();
    ReserveContents();
    if (!mIsAlwaysDragable) mScrollView->ResetPosition();
    UpdateScroll();
    AllowDragIfLong();
}

void UIListView::Refresh(KeepInBounds keep) {
    if (mlistItem.empty()) return;
    // Asked from within a filling, it must not begin that one again.
    if (!mFilling) {
        for (ListViewItem& item : mlistItem) item.mState = ListViewItem::State::Stale;
    }
    UpdateScroll();
    ReserveContents();
    // Comes after the new area is reserved, since the bounds depend on it.
    if (keep == KeepInBounds::Yes && !mIsAlwaysDragable) mScrollView->RestrictWithinBounds(Arrive::AtOnce);
    AllowDragIfLong();
}

void UIListView::ReserveContents() {
    if (mlistItem.empty()) return;
    // For 1000 rows with a pitch of 100 this is about 100000 long, though few clones exist. It is
    // empty for a count of 0, which clears the reservation.
    std::optional<Rect> area = mGrid.AreaOfAll(mGetItemCount);
    if (area) area = TransformBetween(*ItemParent(), mScrollView->Object()).Bounds(*area);
    mScrollView->Reserve(area);
}

void UIListView::AllowDragIfLong() {
    // A view of 500 with a padding of 10 leaves 480: four rows of 100 cannot be dragged, five can.
    const float room = mGrid.Length(mScrollView->View().Size() - mScrollView->Padding() * 2);
    if (!mIsAlwaysDragable) mScrollView->SetEnabled(GetContentsSize() >= room);
    mScrollView->UpdateScrollBars();
}

void UIListView::UpdateScale(float scale) {
    if (mlistItem.empty() || !mItem) return;
    const Vec2 initPosition = mGrid.initPosition;
    mGrid = ListGrid::Fit(mGrid.axis, ViewSize() * Vec2{1, scale}, mGrid.itemSize, mItemPadding, mAddRowORColumn);
    // `Fit` places index 0 for the scaled height; the old origin is put back so that the rows stay
    // where they are.
    mGrid.initPosition = initPosition;
    // Keeps `LateUpdate` from refitting to the unscaled view until the clip region changes again.
    mFittedClip = mScrollView->GetPanel().Area().Size();
    AddClones();
    // A horizontal list may have another number of rows now.
    for (const ListViewItem& item : mlistItem) {
        if (item.mGameObject) item.mGameObject->SetPosition(mGrid.PositionOf(item.mIndex));
    }
    UpdateScroll();
    ReserveContents();
}

void UIListView::SetInitPos(Vec2 position) {
    mInitPosition_custom = position;
    mIsUseCustomInitPos = true;
}

void UIListView::PlusInitPos(Vec2 plus) {
    // Starts from the grid's origin if there are clones, otherwise from the custom one. The sum is
    // stored as custom, so later refits keep the move.
    SetInitPos((mlistItem.empty() ? mInitPosition_custom : mGrid.initPosition) + plus);
    mGrid.initPosition = mInitPosition_custom;
    for (ListViewItem& item : mlistItem) Place(item, item.mIndex);
    Refresh(KeepInBounds::Yes);
}

void UIListView::SetCustomParent(SceneObject* parent) {
    mItemParent_custom = parent;
}

void UIListView::ShowAddObject(SceneObject* header, Shown shown) {
    if (!header || !ItemParent()) return;
    header->SetActive(shown == Shown::Yes);
    if (shown == Shown::Yes) {
        // Sets the header's lower edge on the top of the first cell. With a pitch of 100 and a
        // header from -30 to 30, it goes 50 + 30 = 80 above the origin.
        const Vec2 place = mGrid.initPosition + Vec2{0, mGrid.pitch.y / 2 - WidgetBounds(*header).min.y};
        header->SetWorldPosition(ItemParent()->ToWorld().Point(place));
    }
    if (!mScrollView) return;
    // Enabled even for a short list, which `AllowDragIfLong` may have disabled.
    mScrollView->SetEnabled(true);
    mScrollView->InvalidateBounds();
    mScrollView->RestrictWithinBounds(Arrive::AtOnce);
}

SceneObject* UIListView::GetItemObject(int index) const {
    // Also finds hidden clones past the count, so a caller who wants a real item must check that
    // it is active.
    const auto item = std::ranges::find(mlistItem, index, &ListViewItem::mIndex);
    return item == mlistItem.end() ? nullptr : item->mGameObject.Get();
}

ScrollView* UIListView::GetScrollView() const {
    return mScrollView.Get();
}

SceneObject* UIListView::ItemParent() const {
    // If the custom parent is unset or gone, the scroll view's object takes its place.
    if (mItemParent_custom) return mItemParent_custom.Get();
    return mScrollView ? &mScrollView->Object() : nullptr;
}

} // namespace game
