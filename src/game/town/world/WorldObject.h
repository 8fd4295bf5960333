#pragma once

#include "engine/scene/SceneObject.h"
#include "game/tables/rows/StoryRows.h"
#include "game/town/world/ISortOrderUpdater.h"
#include "game/town/world/RendererGroup.h"

namespace game {

class Zone;

/// Whatever stands in the town: a building or a resident. Its renderers keep their order among themselves.
class WorldObject : public Component, public ISortOrderUpdater {
    COMPONENT(WorldObject, Component); // Field: mOriginDirection.

public:
    /// Once, after it was made.
    virtual void Initialize(Zone& zone);
    /// Before it is destroyed.
    virtual void Clear();
    virtual void SetPosition(Vec2 localPosition);

    int64_t GetSortID() const override;
    void SetSortingOrder(int baseSortingOrder) override;
    int GetMinSortingOrder() const override { return mMinSortingOrder; }
    int GetMaxSortingOrder() const override { return mMinSortingOrder + std::max(0, mRenderers.Count() - 1); }
    Vec2 GetSortOrderPosition() const override { return Object().Position(); }

    void SetFlip(bool isFlip);
    /// Mirrors it where its art faces the other way.
    void SetDirection(Direction direction);
    Direction GetDirection() const { return mDirection; }
    /// A hidden one goes on living.
    void SetVisible(bool isVisible);
    Zone* GetZone() const;

private:
    Direction mOriginDirection = Direction::Left; ///< The way in which its art faces.

    RendererGroup mRenderers;
    int mMinSortingOrder = 0;
    bool mIsFlip = false;
    Direction mDirection = Direction::None;
    Link<Zone> mZone;
};

} // namespace game
