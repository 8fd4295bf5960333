/*
 * Answers which colliders overlap a circle, box or point. Each query builds a Box2D shape in world
 * metres, lets CatchUp hand over pending changes, and runs an OverlapSearch: Box2D offers fixtures
 * whose bounds meet the shape's, ReportFixture tests them exactly, and the result is sorted by
 * seniority.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/Solver.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

class OverlapSearch final : public b2QueryCallback {
public:
    OverlapSearch(const b2Shape& shape, LayerMask layers, std::vector<Collider*>& found)
        : mShape(shape), mLayers(layers), mFound(found) {}

    void RunIn(const b2World& world) {
        b2AABB bounds;
        mShape.ComputeAABB(&bounds, mInPlace, 0);
        mFound.clear();
        world.QueryAABB(this, bounds);
        // Box2D reports in the order of its tree, which depends on past moves; sorting makes the
        // result repeatable.
        std::ranges::sort(mFound, {}, &Collider::Seniority);
    }

private:
    bool ReportFixture(b2Fixture* fixture) override {
        Collider& collider = ColliderOf(*fixture);
        if (collider.Object().IsActive() && mLayers.Has(collider.Object().GetLayer()) &&
            b2TestOverlap(&mShape, 0, fixture->GetShape(), 0, mInPlace, fixture->GetBody()->GetTransform())) {
            mFound.push_back(&collider);
        }
        // False would end the search at this fixture.
        return true;
    }

    // The shapes already hold world coordinates, so they are tested without a shift or turn.
    const b2Transform mInPlace{{0, 0}, b2Rot(0)};
    const b2Shape& mShape;
    LayerMask mLayers;
    std::vector<Collider*>& mFound;
};

} // namespace

void Physics::OverlapCircle(Vec2 center, float radius, LayerMask layers, std::vector<Collider*>& found) {
    b2CircleShape circle;
    circle.m_p = ToMeters(center);
    // A negative radius counts as 0, which makes the circle a point.
    circle.m_radius = std::max(radius, 0.0f) / mSettings.unitsPerMeter;
    OverlapSearch(circle, layers, found).RunIn(CatchUp().world);
}

void Physics::OverlapBox(const Rect& box, LayerMask layers, std::vector<Collider*>& found) {
    const b2Vec2 half = ToMeters(box.Size() / 2);
    b2PolygonShape polygon;
    polygon.SetAsBox(half.x, half.y, ToMeters(box.Center()), 0);
    // Box2D gives polygons a thin skin; without it the box doesn't reach beyond its edges.
    polygon.m_radius = 0;
    OverlapSearch(polygon, layers, found).RunIn(CatchUp().world);
}

void Physics::OverlapPoint(Vec2 point, LayerMask layers, std::vector<Collider*>& found) {
    OverlapCircle(point, 0, layers, found);
}

void Physics::OverlapScreenPoint(const Camera& camera, Vec2 pixel, LayerMask layers, std::vector<Collider*>& found) {
    // The camera gives just the place: its own layers don't narrow the search.
    OverlapPoint(camera.ScreenToWorld(pixel), layers, found);
}

} // namespace engine
