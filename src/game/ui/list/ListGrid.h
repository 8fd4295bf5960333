#pragma once

#include "engine/ui/Widget.h"

#include <optional>

namespace game {

enum class ListAxis { Horizontal, Vertical };

/// The arithmetic of a list: where each index stands, and which indexes need an object.
/// A *line* is a row of a vertical list or a column of a horizontal one.
struct ListGrid {
    /// For a view around the origin. It has at least one row and one column, however large the item.
    static ListGrid Fit(ListAxis axis, engine::Vec2 viewSize, engine::Vec2 itemSize, engine::Vec2 gap, int extraLines);

    bool IsHorizontal() const { return axis == ListAxis::Horizontal; }
    /// How far a vector leads towards higher indexes: to the right, or down.
    float Along(engine::Vec2 vector) const { return IsHorizontal() ? vector.x : -vector.y; }
    /// The vector that leads so far.
    engine::Vec2 Onward(float distance) const;
    /// The part of a size that lies along the list.
    float Length(engine::Vec2 size) const { return IsHorizontal() ? size.x : size.y; }

    int ItemsPerLine() const { return IsHorizontal() ? rowCount : columnCount; }
    int MaxItemCount() const { return rowCount * columnCount; }
    int LinesFor(int itemCount) const;
    float ContentsSize(int itemCount) const;

    engine::Vec2 PositionOf(int index) const;
    engine::Rect AreaOf(int index) const { return engine::Rect::Around(PositionOf(index), itemSize); }
    /// Around all items; nothing if there are none.
    std::optional<engine::Rect> AreaOfAll(int itemCount) const;

    /// With which index `objectCount` objects must begin to lie around the view's middle. It is always the first of a
    /// line, and stays `firstIndex` for as long as that will do.
    int FirstIndexFor(engine::Vec2 viewCenter, int firstIndex, int objectCount, int itemCount) const;
    /// The end past which the view has been pulled by more than `allowance`.
    std::optional<engine::Pivot> OverPulledEnd(const engine::Rect& view, int itemCount, float allowance) const;
    /// How far onward the view must go to begin with the line of this index.
    float DistanceToLine(const engine::Rect& view, int index) const;

    ListAxis axis = ListAxis::Vertical;
    engine::Vec2 itemSize;
    engine::Vec2 pitch{1, 1};
    engine::Vec2 initPosition; ///< Of index 0.
    float start = 0;           ///< Where the content begins, `Along` the list.
    int rowCount = 1;          ///< Of the objects, like the columns.
    int columnCount = 1;
};

} // namespace game
