/*
 * Turns a collider's outline into a Box2D fixture, on the body that carries it or on a static
 * Box2D body of its own. A changed field takes the fixture out at once; a move merely marks the
 * collider. CatchUp then finds the carrier and the place relative to it, and builds a new fixture
 * if there is none or if either differs. Bodies must have caught up before, since the fixture is
 * made on their Box2D body.
 */
#include "engine/physics/Collider.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/physics/Body.h"
#include "engine/physics/Solver.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

static_assert(Outline::kMostCorners == b2_maxPolygonVertices);

/// Box2D aborts on a polygon without an inside, such as that of an object that is scaled to nothing.
bool HasInside(std::span<const b2Vec2> corners) {
    // Sums the triangles that fan out from the first corner; the sign depends on the winding,
    // hence the abs below.
    float twiceArea = 0;
    float perimeter = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const b2Vec2 next = corners[(i + 1) % corners.size()];
        twiceArea += b2Cross(corners[i] - corners[0], next - corners[0]);
        perimeter += b2Distance(corners[i], next);
    }
    // For a long thin box, 2wh / (2w + 2h) is close to its thickness h, so what is thinner than
    // about the slop fails. No corners give 0 > 0, which fails too.
    return std::abs(twiceArea) > perimeter * b2_linearSlop;
}

/// Null if nothing is left of it.
const b2Shape* MakeShape(const Outline& outline, const Transform& place, b2CircleShape& circle,
                         b2PolygonShape& polygon) {
    // The caller owns both shapes, as the result points into one of them. A circle of radius 0 has
    // no corners either, so it ends as null below.
    if (outline.radius > 0) {
        circle.m_p = ToMeters(place.origin);
        // Box2D has no ellipses: radius 0.5 at scale (2, 1) becomes 1 unit, before the change to
        // metres.
        circle.m_radius = outline.radius * std::max(ToMeters(place.right).Length(), ToMeters(place.up).Length());
        return circle.m_radius > b2_linearSlop ? &circle : nullptr;
    }
    std::array<b2Vec2, Outline::kMostCorners> corners{};
    for (size_t i = 0; i < outline.cornerCount; ++i) corners[i] = ToMeters(place.Point(outline.corners[i]));
    if (!HasInside(std::span(corners).first(outline.cornerCount))) return nullptr;
    polygon.Set(corners.data(), static_cast<int>(outline.cornerCount));
    return &polygon;
}

} // namespace

Outline Outline::Box(Vec2 size) {
    const Vec2 half = size / 2;
    return Polygon(std::array{-half, Vec2{half.x, -half.y}, half, Vec2{-half.x, half.y}});
}

Outline Outline::Polygon(std::span<const Vec2> corners) {
    ASSERT(corners.size() <= kMostCorners);
    Outline outline{.cornerCount = corners.size()};
    std::ranges::copy(corners, outline.corners.begin());
    return outline;
}

DESCRIBE(Collider) {
    type.Field("offset", &Collider::mOffset);
    type.Field("sensor", &Collider::mSensor);
    type.Field("ceiling", &Collider::mCeiling);
    type.Field("friction", &Collider::mFriction);
}

Body* Collider::FindBody() const {
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        // A body that is switched off is passed over, so its colliders go to the next running one
        // above, or become fixed.
        if (Body* body = object->Find<Body>(); body && body->IsRunning()) return body;
    }
    return nullptr;
}

void Collider::SetOffset(Vec2 offset) {
    // This leads to LeaveSolver, not just to NoteChange: CatchUp would keep the old fixture while
    // carrier and place are the same.
    if (std::exchange(mOffset, offset) != offset) OnFieldsChanged();
}

void Collider::SetSensor(bool sensor) {
    if (std::exchange(mSensor, sensor) != sensor) OnFieldsChanged();
}

std::pair<uint64_t, uint64_t> Collider::Seniority() const {
    // A collider switched on again as number 9 on body 3 gives {3, 9}, still before a fixed one
    // with {5, 5}. Bodies and colliders draw from one counter, so the numbers compare.
    return {mBody ? mBody->mCreationNumber : mCreationNumber, mCreationNumber};
}

void Collider::OnActivated() {
    Physics& physics = Physics::Get();
    physics.mColliders.push_back(this);
    mCreationNumber = ++physics.mCreationCount;
    NoteChange();
}

void Collider::OnDeactivated() {
    LeaveSolver();
    std::erase(Physics::Get().mColliders, this);
}

void Collider::OnMoved() {
    // When its own body moves the object, the place relative to that body stays the same, and the
    // fixture can too.
    if (!mBody || Physics::Get().mMover != mBody) NoteChange();
}

void Collider::NoteChange() {
    mChanged = true;
    if (IsRunning()) Physics::Get().mChanged = true;
}

// Put together from the local places, so that it stays the same to the last digit while the body moves.
Transform Collider::ToCarrier(const Body* body) const {
    if (!body) return Object().ToWorld();
    Transform toBody;
    for (const SceneObject* object = &Object(); object != &body->Object(); object = object->Parent()) {
        toBody = object->ToParent() * toBody;
    }
    // A Box2D body has a place and an angle but no scale, so the body's scale goes into the
    // fixture: at scale 2 a child at (1, 0) sits at (2, 0).
    return Transform::From({}, 0, body->Object().WorldScale()) * toBody;
}

void Collider::CatchUp(b2World& world) {
    if (!mChanged) return;
    Body* body = FindBody();
    const Transform toCarrier = ToCarrier(body);
    if (!mInSolver || body != mBody || toCarrier != mToCarrier) {
        LeaveSolver();
        mBody = body;
        mToCarrier = toCarrier;
        EnterSolver(world);
    }
    // Comes last, because LeaveSolver sets the mark again.
    mChanged = false;
}

void Collider::EnterSolver(b2World& world) {
    b2CircleShape circle;
    b2PolygonShape polygon;
    b2FixtureDef definition;
    definition.shape = MakeShape(GetOutline(), mToCarrier * Transform{.origin = mOffset}, circle, polygon);
    definition.density = 1;
    definition.friction = mFriction;
    definition.isSensor = mSensor;
    definition.userData.pointer = std::bit_cast<uintptr_t>(this);

    if (!definition.shape) {
        // Keeps the rule that mBody is set only while there is a fixture.
        mBody = nullptr;
    } else if (mBody) {
        mInSolver = mBody->mInSolver->CreateFixture(&definition);
        // CreateFixture recomputes the mass from the densities, so the body's own mass must be set
        // again.
        mBody->ApplyMass();
        mBody->Wake();
    } else {
        const b2BodyDef ground;
        // The default definition is static and at the origin, so mToCarrier, here the way to the
        // world, fits as it is.
        mInSolver = world.CreateBody(&ground)->CreateFixture(&definition);
    }
    // A static fixture doesn't wake sleepers that it now touches.
    if (!mBody || !mBody->IsFree()) Physics::Get().mWakesAll = true;
}

void Collider::LeaveSolver() {
    // Marks it even without a fixture, so that one whose shape came to nothing is tried again
    // after a change.
    NoteChange();
    if (!mInSolver) return;
    b2Body* carrier = mInSolver->GetBody();
    if (mBody) {
        carrier->DestroyFixture(mInSolver);
        mBody->ApplyMass();
    } else {
        carrier->GetWorld()->DestroyBody(carrier);
    }
    mInSolver = nullptr;
    mBody = nullptr;
}

DESCRIBE(BoxCollider) {
    type.Field("size", &BoxCollider::mSize);
}

void BoxCollider::SetSize(Vec2 size) {
    if (std::exchange(mSize, size) != size) OnFieldsChanged();
}

DESCRIBE(CircleCollider) {
    type.Field("radius", &CircleCollider::mRadius);
}

DESCRIBE(PolygonCollider) {
    type.Field("corners", &PolygonCollider::mCorners);
}

Outline PolygonCollider::GetOutline() const {
    if (mCorners.size() >= 3 && mCorners.size() <= Outline::kMostCorners) return Outline::Polygon(mCorners);
    LogError("The PolygonCollider of \"{}\" has {} corners; it needs 3 to 8.", Object().Name(), mCorners.size());
    // Without corners MakeShape returns null, and the collider stays out of the solver.
    return {};
}

} // namespace engine
