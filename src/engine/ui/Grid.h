#pragma once

#include "engine/ui/Widget.h"

namespace engine {

/// Lays out the children of its object that are switched on, row by row: `<Grid columns="3" gap="24,24">`
/// It does so when it begins to run and on request, or in each tick if it is `always`.
class Grid : public Component {
    COMPONENT(Grid, Component); // Fields: columns, cell, gap, pivot, byName, always. Operations: Reposition.

public:
    void Reposition();
    /// Late in this tick, when all is filled in.
    void RepositionSoon() { mDue = true; }
    void SetGap(Vec2 gap) { mGap = gap; }
    /// The size of all cells together, as they were laid out last.
    Vec2 Size() const { return mSize; }

    /// Orders the children instead of their names or their place in the scene.
    std::function<bool(const SceneObject&, const SceneObject&)> comesBefore;

protected:
    void OnActivated() override;
    void LateUpdate() override;

private:
    struct Item {
        SceneObject* object;
        Rect bounds; ///< Around its own position.
    };

    void GatherItems();

    int mColumns = 0; ///< 0 puts all in one row.
    Vec2 mCell;       ///< A side of 0 is measured: each column or row is then as large as its largest child.
    Vec2 mGap;
    Pivot mPivot = Pivot::Center; ///< The point of the whole that lies at its object's origin.
    bool mByName = false;
    bool mAlways = false;

    bool mDue = false;
    Vec2 mSize;
    // Only of use within `Reposition`; kept so that it doesn't allocate.
    std::vector<Item> mItems;
    std::vector<float> mWidths;
    std::vector<float> mHeights;
};

} // namespace engine
