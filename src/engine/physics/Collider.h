#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <span>

class b2Body;
class b2Fixture;
class b2World;

namespace engine {

class Body;

/// A circle around the origin if it has a radius, else a convex polygon.
struct Outline {
    static constexpr size_t kMostCorners = 8;

    static Outline Circle(float radius) { return {.radius = radius}; }
    static Outline Box(Vec2 size);
    /// The corners follow the outline, clockwise or counter-clockwise.
    static Outline Polygon(std::span<const Vec2> corners);

    float radius = 0;
    std::array<Vec2, kMostCorners> corners{};
    size_t cornerCount = 0;
};

/// A shape that bodies bump into and queries find on its object's layer, as long as it runs. It is given in the
/// object's own units, and follows its scale. It moves with the nearest `Body` on or above its object;
/// without one it is fixed.
class Collider : public Component {
    COMPONENT(Collider, Component); // Fields: offset, sensor, friction.

public:
    Body* FindBody() const;

    void SetOffset(Vec2 offset);
    /// A sensor stops nothing, but reports contacts and is found.
    bool IsSensor() const { return mSensor; }
    void SetSensor(bool sensor);
    /// Whether it stops only the bodies whose middle lies below it.
    bool IsCeiling() const { return mCeiling; }

    /// Lower for what was activated earlier. Switching it off and on doesn't cost it its body's rank.
    std::pair<uint64_t, uint64_t> Seniority() const;

    void OnActivated() override;
    void OnDeactivated() override;
    void OnMoved() override;
    void OnFieldsChanged() override { LeaveSolver(); }

protected:
    /// Call `OnFieldsChanged` when the answer changes.
    virtual Outline GetOutline() const = 0;

private:
    friend class Body;
    friend class Physics;

    void NoteChange();
    void CatchUp(b2World& world);
    void EnterSolver(b2World& world);
    void LeaveSolver();
    Transform ToCarrier(const Body* body) const;

    Vec2 mOffset;
    bool mSensor = false;
    bool mCeiling = false;
    float mFriction = 0;

    b2Fixture* mInSolver = nullptr;
    Body* mBody = nullptr; ///< Only while it is in the solver.
    Transform mToCarrier;  ///< From its object's units to its body, or to the world.
    uint64_t mCreationNumber = 0;
    bool mChanged = false;
};

class BoxCollider final : public Collider {
    COMPONENT(BoxCollider, Collider); // Field: size.

public:
    explicit BoxCollider(Vec2 size = {1, 1}) : mSize(size) {}

    Vec2 Size() const { return mSize; }
    void SetSize(Vec2 size);

private:
    Outline GetOutline() const override { return Outline::Box(mSize); }

    Vec2 mSize;
};

/// Stays round: of an uneven scale the greater side counts.
class CircleCollider final : public Collider {
    COMPONENT(CircleCollider, Collider); // Field: radius.

public:
    explicit CircleCollider(float radius = 0.5f) : mRadius(radius) {}

private:
    Outline GetOutline() const override { return Outline::Circle(mRadius); }

    float mRadius;
};

/// Convex, with three to eight corners.
class PolygonCollider final : public Collider {
    COMPONENT(PolygonCollider, Collider); // Field: corners.

public:
    explicit PolygonCollider(std::vector<Vec2> corners = {}) : mCorners(std::move(corners)) {}

private:
    Outline GetOutline() const override;

    std::vector<Vec2> mCorners;
};

} // namespace engine
