/*
 * Keeps a body's velocity, force and settings, and mirrors them into a Box2D body that is made
 * late and may be replaced. Setters for settings mark a change, which CatchUp hands over before a
 * step or a query. PrepareStep then passes on type and force, and FinishStep reads the velocities
 * back and moves the object. As the fields outlive the Box2D body, a new one goes on from them.
 */
#include "engine/physics/Body.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/physics/Solver.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(Body) {
    type.Field("mass", &Body::mMass);
    type.Field("gravityScale", &Body::mGravityScale);
    type.Field("damping", &Body::mDamping);
    type.Field("angularDamping", &Body::mAngularDamping);
    type.Field("constraints", &Body::mConstraints);
    type.Field("simulated", &Body::mSimulated);
}

void Body::SetConstraints(Constraints constraints) {
    Change(mConstraints, constraints);
    if (constraints != Constraints::None) mAngularVelocity = 0;
    if (IsHeld()) {
        mVelocity = mForce = {};
        mSlowSteps = 0;
    }
}

void Body::SetVelocity(Vec2 velocity) {
    if (IsHeld()) return;
    mVelocity = velocity;
    // Velocities go to the solver at once, without a change mark. If there is no Box2D body yet,
    // CatchUp hands them over by way of ApplyMass.
    if (mInSolver) ApplyVelocities();
}

void Body::SetAngularVelocity(float degrees) {
    if (mConstraints != Constraints::None) return;
    mAngularVelocity = degrees;
    if (mInSolver) ApplyVelocities();
}

void Body::AddForce(Vec2 force) {
    if (IsFree()) mForce += force;
}

bool Body::IsResting() const {
    if (IsHeld() || !mSimulated) return true;
    // With 60 ticks a second, say, and restSeconds at 0.25, it takes 15 slow steps.
    return static_cast<float>(mSlowSteps) / kTicksPerSecond >= Physics::Get().Settings().restSeconds;
}

void Body::OnActivated() {
    Physics& physics = Physics::Get();
    physics.mBodies.push_back(this);
    mCreationNumber = ++physics.mCreationCount;
    NoteChange();
    // Running colliders below may have hung on the ground or on a body further up, so they must
    // look for their carrier again.
    Object().ForEachBelow<Collider>(Inactive::Skip, [](Collider& collider) { collider.NoteChange(); });
}

void Body::OnDeactivated() {
    LeaveSolver();
    std::erase(Physics::Get().mBodies, this);
    mVelocity = mForce = {};
    mAngularVelocity = 0;
    mSlowSteps = 0;
    mFrozen = false;
}

void Body::OnMoved() {
    Physics& physics = Physics::Get();
    if (physics.mMover == this) return;
    // A free body below the mover is dragged along with its parent object; it is queued, to be put
    // back where the solver has it. Otherwise the object's new place counts, and the solver must
    // take it over.
    if (physics.mMover && IsFree()) physics.mDisplaced.push_back(this);
    else NoteChange();
}

void Body::NoteChange() {
    mChanged = true;
    if (IsRunning()) Physics::Get().mChanged = true;
}

void Body::CatchUp(b2World& world) {
    if (!std::exchange(mChanged, false)) return;
    if (mInSolver) {
        TakeObjectsPlace();
    } else {
        b2BodyDef definition;
        definition.type = b2_dynamicBody;
        definition.position = ToMeters(Object().WorldPosition());
        definition.angle = ToRadians(Object().WorldRotation());
        mInSolver = world.CreateBody(&definition);
    }
    mAgreedPlace = Object().ToWorld();
    mInSolver->SetGravityScale(mGravityScale);
    mInSolver->SetLinearDamping(mDamping);
    mInSolver->SetAngularDamping(mAngularDamping);
    // Must come before ApplyMass: Box2D recomputes the mass from the fixtures here and clears the
    // spin.
    mInSolver->SetFixedRotation(mConstraints != Constraints::None);
    mInSolver->SetEnabled(mSimulated);
    ApplyMass();
    Wake();
}

// The fixtures go first, through their colliders, since DestroyBody would free them and leave the
// colliders with dangling pointers.
void Body::LeaveSolver() {
    if (!mInSolver) return;
    while (b2Fixture* fixture = mInSolver->GetFixtureList()) ColliderOf(*fixture).LeaveSolver();
    mInSolver->GetWorld()->DestroyBody(mInSolver);
    mInSolver = nullptr;
    NoteChange();
}

void Body::TakeObjectsPlace() {
    // After a change of mass alone the places are equal, and the solver's own position stays
    // untouched.
    if (Object().ToWorld() == mAgreedPlace) return;
    mInSolver->SetTransform(ToMeters(Object().WorldPosition()), ToRadians(Object().WorldRotation()));
    mSlowSteps = 0;
    Physics::Get().mWakesAll = true;
}

// The colliders say how the mass is spread, not how great it is.
void Body::ApplyMass() {
    mInSolver->ResetMassData();
    b2MassData spread;
    mInSolver->GetMassData(&spread);
    // The fixtures have density 1, so their inertia is scaled to the wanted mass: with 4 from the
    // fixtures and mMass 2 it is halved. Without fixtures the mass may be 0, which must not
    // divide.
    if (spread.mass > 0) spread.I *= mMass / spread.mass;
    spread.mass = mMass;
    mInSolver->SetMassData(&spread);
    // Box2D alters the velocity when the centre of mass shifts, and clears it when a body turns
    // static; the fields restore it.
    ApplyVelocities();
}

void Body::ApplyVelocities() {
    mInSolver->SetLinearVelocity(ToMeters(mVelocity));
    mInSolver->SetAngularVelocity(ToRadians(mAngularVelocity));
}

void Body::Wake() {
    mInSolver->SetAwake(true);
}

void Body::PrepareStep() {
    const b2BodyType type = mFrozen || IsHeld() ? b2_staticBody : b2_dynamicBody;
    if (type != mInSolver->GetType()) {
        mInSolver->SetType(type);
        ApplyMass();
    }
    if (mForce != Vec2{}) mInSolver->ApplyForceToCenter(ToMeters(std::exchange(mForce, {})), true);
}

void Body::FinishStep() {
    // A frozen body is static and has no velocity in Box2D. Reading it back would lose the one to
    // go on with.
    if (!IsFree()) return;
    mVelocity = ToUnits(mInSolver->GetLinearVelocity());
    mAngularVelocity = ToDegrees(mInSolver->GetAngularVelocity());
    const float restSpeed = Physics::Get().Settings().restSpeed;
    // Squares spare the root: at restSpeed 0.3 a velocity of (0.2, 0.2) counts as slow, as 0.08 <
    // 0.09. Spin doesn't count.
    mSlowSteps = mVelocity.LengthSquared() < restSpeed * restSpeed ? mSlowSteps + 1 : 0;
    if (mInSolver->IsAwake()) MoveObject();
}

void Body::MoveObject() {
    Physics& physics = Physics::Get();
    physics.mMover = this;
    Object().SetWorldPosition(ToUnits(mInSolver->GetPosition()));
    if (mConstraints == Constraints::None) Object().SetWorldRotation(ToDegrees(mInSolver->GetAngle()));
    // Read from the object, not the solver, so that rounding between units and metres doesn't look
    // like a move later.
    mAgreedPlace = Object().ToWorld();
    physics.mMover = nullptr;
}

} // namespace engine
