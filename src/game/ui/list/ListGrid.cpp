/*
 * Computes the layout of a list from sizes alone and keeps no link to a scene. `Fit` derives the
 * pitch, the counts and the place of index 0; the other methods turn indexes into positions, and
 * view positions back into indexes. Since y rises upwards while indexes run downwards, vertical
 * distances change their sign.
 */
#include "game/ui/list/ListGrid.h"

namespace game {

using namespace engine;

namespace {

int AtLeastOne(float count) {
    return std::max(static_cast<int>(count), 1);
}

/// An item without a size takes the whole view.
float PitchOf(float itemAndGap, float view) {
    // At least 1, because `Fit` divides by the pitch.
    return itemAndGap > 0 ? itemAndGap : std::max(view, 1.0f);
}

} // namespace

ListGrid ListGrid::Fit(ListAxis axis, Vec2 viewSize, Vec2 itemSize, Vec2 gap, int extraLines) {
    const Vec2 pitch{PitchOf(itemSize.x + gap.x, viewSize.x), PitchOf(itemSize.y + gap.y, viewSize.y)};
    const Vec2 fitting = viewSize / pitch;
    const auto extra = static_cast<float>(extraLines);

    ListGrid grid{.axis = axis, .itemSize = itemSize, .pitch = pitch};
    if (grid.IsHorizontal()) {
        grid.rowCount = AtLeastOne(std::floor(fitting.y));
        // A view of 520 with a pitch of 100 gives 5 columns, and 2 extra lines make it 7, so that
        // some stand ready outside the view.
        grid.columnCount = AtLeastOne(std::nearbyint(fitting.x) + extra);
        grid.initPosition = Vec2{pitch.x - viewSize.x, pitch.y * static_cast<float>(grid.rowCount - 1)} / 2;
        grid.start = -(viewSize.x + gap.x) / 2;
    } else {
        grid.columnCount = AtLeastOne(std::floor(fitting.x));
        grid.rowCount = AtLeastOne(std::nearbyint(fitting.y) + extra);
        // Centres the columns and puts the first cell against the top. With a height of 500 and a
        // pitch of 100, the first row's centre is at y = 200, and its cell reaches up to 250.
        grid.initPosition = Vec2{-pitch.x * static_cast<float>(grid.columnCount - 1), viewSize.y - pitch.y} / 2;
        grid.start = -(viewSize.y - gap.y) / 2;
    }
    return grid;
}

Vec2 ListGrid::Onward(float distance) const {
    return IsHorizontal() ? Vec2{distance, 0} : Vec2{0, -distance};
}

int ListGrid::LinesFor(int itemCount) const {
    // Rounds up: 7 items at 3 per line make 6 / 3 + 1 = 3 lines.
    return itemCount > 0 ? (itemCount - 1) / ItemsPerLine() + 1 : 0;
}

float ListGrid::ContentsSize(int itemCount) const {
    return Length(pitch) * static_cast<float>(LinesFor(itemCount));
}

Vec2 ListGrid::PositionOf(int index) const {
    const int line = index / ItemsPerLine();
    const int place = index % ItemsPerLine();
    const auto column = static_cast<float>(IsHorizontal() ? line : place);
    const auto row = static_cast<float>(IsHorizontal() ? place : line);
    return initPosition + pitch * Vec2{column, -row};
}

std::optional<Rect> ListGrid::AreaOfAll(int itemCount) const {
    if (itemCount <= 0) return std::nullopt;
    return AreaOf(0).With(AreaOf(itemCount - 1));
}

int ListGrid::FirstIndexFor(Vec2 viewCenter, int firstIndex, int objectCount, int itemCount) const {
    // A line goes to the other end when it is further from the middle than half the length of all objects.
    const int lines = LinesFor(objectCount);
    const float rearmost = Along(viewCenter - initPosition) / Length(pitch) - static_cast<float>(lines) / 2;
    const int least = static_cast<int>(std::ceil(rearmost));
    const int most = static_cast<int>(std::floor(rearmost)) + 1;
    const int line = std::clamp(firstIndex / ItemsPerLine(), least, most);
    // Stops at the list's ends: with 20 lines of items and 7 of objects, the first line is at most
    // 13. With fewer items than objects it is 0.
    return std::clamp(line, 0, std::max(LinesFor(itemCount) - lines, 0)) * ItemsPerLine();
}

std::optional<Pivot> ListGrid::OverPulledEnd(const Rect& view, int itemCount, float allowance) const {
    const float beforeStart = DistanceToLine(view, 0);
    // A view 500 long that begins 560 into contents of 1000 has `beforeStart` -560, hence 500 +
    // 560 - 1000 = 60 past the end.
    const float pastEnd = Length(view.Size()) - beforeStart - ContentsSize(itemCount);
    if (beforeStart > allowance) return IsHorizontal() ? Pivot::Left : Pivot::Top;
    if (pastEnd > allowance) return IsHorizontal() ? Pivot::Right : Pivot::Bottom;
    return std::nullopt;
}

float ListGrid::DistanceToLine(const Rect& view, int index) const {
    const float viewStart = Along({view.min.x, view.max.y});
    return start + Along(PositionOf(index) - initPosition) - viewStart;
}

} // namespace game
