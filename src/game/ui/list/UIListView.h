#pragma once

#include "game/ui/list/ListGrid.h"

#include <functional>
#include <vector>

namespace engine {
class ScrollBar;
class ScrollView;
} // namespace engine

namespace game {

enum class ItemSize { Measured, Forced };
enum class Refill { Later, Now };
enum class KeepInBounds { No, Yes };
enum class CountFrom { Start, End };
enum class Shown { No, Yes };

/// A list or grid of any length, shown with a few clones of one item: those that scroll out of sight come back at the
/// other end, and are filled anew. Each clone's name is the index for which it stands.
///
///     mList->OnUpdateItem = [this](int index, SceneObject& row) { row.Get<MailRow>().Show(mMails[index]); };
///     mList->Init(std::ssize(mMails));
class UIListView : public engine::Component {
    COMPONENT(UIListView, Component);

public:
    static constexpr int kExtraLines = 2;

    /// Fills a clone for an index below the count. It may call the list, for instance to raise the count.
    std::function<void(int index, engine::SceneObject& item)> OnUpdateItem;
    /// Set it before `Init`.
    std::function<void()> OnStopMoving;
    /// At each move while it is pulled past that end by more than `mScrollOverValue`.
    std::function<void(engine::Pivot end)> mOnScrollOff;
    /// At each move, if `mCenterScale` is set, for each child of the item parent: 0 for the middlemost, else -1.
    std::function<void(engine::SceneObject& child, int place)> mCallbackCenter;
    /// Whoever writes it calls `Refresh`.
    int mGetItemCount = 0;

    /// From scratch, with new clones. A measured item that has no size takes the given one.
    void Init(engine::Vec2 itemSize, int itemCount, ItemSize sizing, int addRowORColumn);
    void Init(int itemCount) { Init({}, itemCount, ItemSize::Measured, mAddRowORColumn); }
    void SetItemCount(int count, Refill refill);
    /// Back to index 0.
    void Reset();
    /// Fills all clones again, where they are.
    void Refresh(KeepInBounds keep);
    void Clear();
    /// Makes the clones that a view of this many times the height needs. None is ever removed.
    void UpdateScale(float scale);
    /// Brings the clones to the view, as each move does. Of those that leave it, the first `removeCount` are sent
    /// "DisableOnListView" and destroyed instead.
    void UpdateScroll(int removeCount = 0);

    /// Springs until the view begins with this index, as far as the list goes.
    void SetFocus(int index, float strength, std::function<void()> onFinished = {});
    /// Jumps there, as far as the list goes. Counted from the end, the view ends with the item.
    void SetFocusImmediate(int focusIndex, CountFrom from);
    int FocusIndexCheck(int index) const { return std::max(std::min(index, mGetItemCount - 1), 0); }
    void DragToInitPos();
    void ScrollFirstItemMovePos();

    /// Where index 0 stands, from the next `Init` on.
    void SetInitPos(engine::Vec2 position);
    /// Moves the whole grid.
    void PlusInitPos(engine::Vec2 plus);
    void SetCustomParent(engine::SceneObject* parent);
    /// The list then never enables, disables or resets its scroll view.
    void SetAlwaysDragable() { mIsAlwaysDragable = true; }
    /// A header, which stands on the first row.
    void ShowAddObject(engine::SceneObject* header, Shown shown);

    // These call what is set, if anything is.

    void OnUpdateItemExcute(int index, engine::SceneObject* item) const;
    void OnScrollOffExcute(engine::Pivot end) const;

    int GetItemCount() const { return mGetItemCount; }
    /// The number of clones.
    int ScrollShowMaxItemCount() const { return static_cast<int>(mlistItem.size()); }
    engine::Vec2 GetItemSize() const { return mGrid.itemSize; }
    engine::Vec2 TotalItemSize() const { return mGrid.pitch; }
    int RowCount() const { return mGrid.rowCount; }
    int ColumnCount() const { return mGrid.columnCount; }
    engine::Vec2 InitPos() const { return mGrid.initPosition; }
    float GetContentsSize() const { return mGrid.ContentsSize(mGetItemCount); }
    engine::Vec2 CenterScaleVec() const { return {mCenterScale, mCenterScale}; }
    engine::Vec2 OuterScaleVec() const { return {mOuterScale, mOuterScale}; }
    /// Where the item of that index stands, in the item parent's space.
    engine::Vec2 GetIndexPos(int index) const { return mGrid.PositionOf(index); }

    // Each of these may be null.

    /// The clone that now stands for this index.
    engine::SceneObject* GetItemObject(int index) const;
    engine::ScrollView* GetScrollView() const;
    engine::SceneObject* ItemParent() const;
    engine::Widget* ViewSizeCustom() const { return mViewSizeCustom.Get(); }

protected:
    /// Follows a view that has been resized, as when the screen changes its shape.
    void LateUpdate() override;

private:
    struct ListViewItem {
        enum class State { Stale, Filled, Hidden };

        int mIndex = 0; ///< May lie past the count.
        engine::Link<engine::SceneObject> mGameObject;
        State mState = State::Stale;
    };

    engine::Vec2 ViewSize() const;
    engine::Vec2 MeasureItem(engine::Vec2 fallback) const;
    /// From the scroll view's space into the item parent's.
    engine::Rect AmongItems(const engine::Rect& area) const;
    engine::Vec2 ViewCenter() const;

    void FitGrid(ListAxis axis, engine::Vec2 itemSize);
    void AddClones();
    /// By how many indexes the clones lag behind the view.
    int ShiftToView() const;
    /// Takes so many clones from one end to the other.
    void ShiftClones(int shift);
    void RemoveLeavingClones(int count);
    void Place(ListViewItem& item, int index) const;
    void FillStaleClones();
    void ReserveContents();
    void AllowDragIfLong();

    void OnClipMove();
    void DragScrollOffCheck();
    void TellCenter();

    engine::Link<engine::ScrollView> mScrollView;
    engine::Link<engine::ScrollBar> mScrollbar;
    engine::Link<engine::SceneObject> mItem;
    engine::Vec2 mItemPadding;
    int mAddRowORColumn = kExtraLines;
    bool mIsUseCustomInitPos = false;
    engine::Vec2 mInitPosition_custom;
    engine::Link<engine::SceneObject> mItemParent_custom;
    bool mIsAlwaysDragable = false;
    float mCenterScale = 0;
    float mOuterScale = 0;
    engine::Link<engine::Widget> mViewSizeCustom; ///< Its height counts instead of the clip region's.
    float mScrollOverValue = 50;

    ListGrid mGrid;
    engine::Vec2 mFittedClip;            ///< The size of the clip region for which the grid was made.
    std::vector<ListViewItem> mlistItem; ///< By rising index, without a gap.
    bool mFilling = false;
    bool mFocusImmediateRun = false;
};

} // namespace game
