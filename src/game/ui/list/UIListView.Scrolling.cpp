/*
 * Keeps the clones around the view while it scrolls, and moves the view to a wanted index. A move
 * of the clip region works out which index the first clone should have, rotates the clones to
 * match, and fills those that became stale. After that it reports a view pulled too far and the
 * middlemost child. The focus methods reserve the extent of the whole list before they constrain
 * their target, since the clones cover just a part of it.
 */
#include "game/ui/list/UIListView.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PanelSpring.h"
#include "engine/ui/ScrollView.h"

#include <limits>

namespace game {

using namespace engine;

void UIListView::OnClipMove() {
    // `SetFocusImmediate` sets the flag while it scrolls, and refreshes by itself afterwards.
    if (mFocusImmediateRun || mlistItem.empty()) return;
    UpdateScroll();
    DragScrollOffCheck();
    TellCenter();
}

Rect UIListView::AmongItems(const Rect& area) const {
    return TransformBetween(*ItemParent(), mScrollView->Object()).Inverse().Bounds(area);
}

Vec2 UIListView::ViewCenter() const {
    // A zero determinant means that the item parent is scaled to nothing, and such a transform has
    // no inverse.
    const bool custom = mViewSizeCustom && !mGrid.IsHorizontal() && ItemParent()->ToWorld().Determinant() != 0;
    if (!custom) return AmongItems(mScrollView->View()).Center();
    // Brings the widget's area up to date before it is read below.
    if (auto* anchor = mViewSizeCustom->Object().Find<Anchor>()) anchor->UpdateAnchors();
    return TransformBetween(mViewSizeCustom->Object(), *ItemParent()).Point(mViewSizeCustom->Area().Center());
}

int UIListView::ShiftToView() const {
    // Needs at least one clone; `UpdateScroll` checks for that before each use.
    const int first = mlistItem.front().mIndex;
    return mGrid.FirstIndexFor(ViewCenter(), first, ScrollShowMaxItemCount(), mGetItemCount) - first;
}

void UIListView::UpdateScroll(int removeCount) {
    if (!mScrollView || mlistItem.empty()) return;
    if (removeCount > 0) RemoveLeavingClones(removeCount);
    // The shift is worked out again, because a removal changes both the first index and the number
    // of clones, and may leave none.
    if (!mlistItem.empty()) ShiftClones(ShiftToView());
    FillStaleClones();
}

void UIListView::RemoveLeavingClones(int count) {
    const int shift = ShiftToView();
    // A positive shift takes clones from the front, a negative one from the back. With a shift of
    // 3 and a count of 2, two are destroyed, and `ShiftClones` deals with what remains.
    for (count = std::min(count, std::abs(shift)); count > 0 && !mlistItem.empty(); --count) {
        const auto leaving = shift > 0 ? mlistItem.begin() : mlistItem.end() - 1;
        const Link<SceneObject> object = leaving->mGameObject;
        mlistItem.erase(leaving);
        if (object) object->Broadcast("DisableOnListView");
        // Tested again, since a receiver of the message may have destroyed the object.
        if (object) object->Destroy();
    }
}

void UIListView::ShiftClones(int shift) {
    const int count = ScrollShowMaxItemCount();
    const int firstIndex = mlistItem.front().mIndex + shift;
    // Clones 0 to 4 with a shift of 2 become 2, 3, 4, 0, 1; the last two are then placed as 5 and
    // 6, and the others keep their contents. The double remainder makes a negative shift usable:
    // -1 of 5 rotates by 4, which brings the last clone to the front.
    std::ranges::rotate(mlistItem, mlistItem.begin() + (shift % count + count) % count);
    for (int index = firstIndex; ListViewItem & item : mlistItem) {
        if (item.mIndex != index) Place(item, index);
        ++index;
    }
}

void UIListView::Place(ListViewItem& item, int index) const {
    item.mIndex = index;
    // Stale even if the index is unchanged, so that the clone is filled again.
    item.mState = ListViewItem::State::Stale;
    if (!item.mGameObject) return;
    item.mGameObject->SetName(std::to_string(index));
    item.mGameObject->SetPosition(mGrid.PositionOf(index));
}

void UIListView::FillStaleClones() {
    using State = ListViewItem::State;
    // `OnUpdateItem` may call the list and so come back here. The inner call returns at once, and
    // the loop of the outer one picks up what has changed.
    if (std::exchange(mFilling, true)) return;
    const auto due = [this](const ListViewItem& item) {
        return item.mIndex < mGetItemCount ? State::Filled : State::Hidden;
    };
    // The window may change the count or the clones while it fills one, so each round looks afresh.
    for (;;) {
        const auto item = std::ranges::find_if(mlistItem, [&](const auto& each) { return each.mState != due(each); });
        if (item == mlistItem.end()) break;
        // Set before the callback, so that a clone which the callback makes stale again is found
        // in a later round.
        item->mState = due(*item);
        const bool shows = item->mState == State::Filled;
        // The callback may move or remove entries, so `item` is not used after it; the link tells
        // whether the object still exists.
        const Link<SceneObject> object = item->mGameObject;
        if (shows) OnUpdateItemExcute(item->mIndex, object.Get());
        // Comes after the filling, so that a hidden clone does not appear with old contents.
        if (object) object->SetActive(shows);
    }
    mFilling = false;
}

void UIListView::OnUpdateItemExcute(int index, SceneObject* item) const {
    if (OnUpdateItem && index >= 0 && item) OnUpdateItem(index, *item);
}

void UIListView::OnScrollOffExcute(Pivot end) const {
    if (mOnScrollOff) mOnScrollOff(end);
}

void UIListView::DragScrollOffCheck() {
    const Rect view = AmongItems(mScrollView->GetPanel().ClipRegion());
    if (const std::optional<Pivot> end = mGrid.OverPulledEnd(view, mGetItemCount, mScrollOverValue))
        OnScrollOffExcute(*end);
}

void UIListView::TellCenter() {
    if (!mCallbackCenter || mCenterScale == 0) return;
    const Vec2 center = AmongItems(mScrollView->View()).Center();
    const SceneObject* middlemost = nullptr;
    float least = std::numeric_limits<float>::max();
    // The first pass finds the nearest active child, the earlier one on a tie; the second tells
    // all children. If none is active, each gets -1.
    for (const SceneObject& child : ItemParent()->Children()) {
        const float distance = std::abs(mGrid.Along(child.Position() - center));
        if (!child.IsActiveSelf() || distance >= least) continue;
        middlemost = &child;
        least = distance;
    }
    for (SceneObject& child : ItemParent()->Children()) mCallbackCenter(child, &child == middlemost ? 0 : -1);
}

void UIListView::SetFocus(int index, float strength, std::function<void()> onFinished) {
    if (!mScrollView) return;
    const float distance = mGrid.DistanceToLine(AmongItems(mScrollView->View()), FocusIndexCheck(index));
    ReserveContents();
    const Vec2 target = mScrollView->Constrained(mScrollView->PositionAfter(-mGrid.Onward(distance)));
    PanelSpring::Begin(mScrollView->Object(), target, strength).onFinished = std::move(onFinished);
}

void UIListView::SetFocusImmediate(int focusIndex, CountFrom from) {
    if (!mScrollView || mlistItem.empty()) return;
    const int index = FocusIndexCheck(focusIndex);
    const Rect view = AmongItems(mScrollView->View());
    // Counted from the end, 0 is the last item: index 19 of 20.
    const Rect item = mGrid.AreaOf(from == CountFrom::Start ? index : mGetItemCount - 1 - index);
    // Lines up the left and top edges, or from the end the right and bottom ones.
    const Vec2 way = from == CountFrom::Start ? Vec2{item.min.x - view.min.x, item.max.y - view.max.y}
                                              : Vec2{item.max.x - view.max.x, item.min.y - view.min.y};
    ReserveContents();
    mScrollView->Stop();

    mFocusImmediateRun = true;
    mScrollView->GetPanel().ScrollTo(mScrollView->Constrained(mScrollView->PositionAfter(-way)));
    mFocusImmediateRun = false;
    // Does the work that `OnClipMove` skipped during the jump. The target is already constrained,
    // so the bounds need no second look.
    Refresh(KeepInBounds::No);
    DragScrollOffCheck();
}

void UIListView::DragToInitPos() {
    constexpr float kStrength = 8;
    // The target is the zero position, which is not passed through `Constrained` as in `SetFocus`.
    if (mScrollView) PanelSpring::Begin(mScrollView->Object(), {}, kStrength);
}

void UIListView::ScrollFirstItemMovePos() {
    if (mScrollView) mScrollView->SetDragAmount({0, 0});
}

} // namespace game
