#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Lays out objects on a slanted grid: each step to the right also goes half a step down.
class ZoneGrid final : public Component {
    COMPONENT(ZoneGrid, Component);

public:
    /// Nothing calls it while the game runs.
    void Excute() {
        const Transform place = Transform::From(mStartPosition, angle, {1, 1});
        for (size_t i = 0; i < std::min(cells.size(), objects.size()); ++i) {
            const Vec2 cell = cells[i];
            if (cell.x >= mMaxSize.x || cell.y >= mMaxSize.y || !objects[i]) continue;
            objects[i]->SetPosition(place.Point(Vec2{cell.x, cell.y - cell.x / 2} * mTerm));
        }
    }

private:
    Vec2 mStartPosition;
    float angle = 30;
    Vec2 mTerm; ///< The step from cell to cell.
    Vec2 mMaxSize{10, 10};
    std::vector<Vec2> cells;
    std::vector<Link<SceneObject>> objects; ///< One for each cell.
};

DESCRIBE(ZoneGrid) {
    FIELD(mStartPosition);
    FIELD(angle);
    FIELD(mTerm);
    FIELD(mMaxSize);
    FIELD(cells);
    FIELD(objects);
    OPERATION(Excute);
}

} // namespace game
