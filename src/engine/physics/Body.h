#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class b2Body;
class b2World;

namespace engine {

/// What a body can't do. With `All` it is *held*: it loses its velocity, and is as firm as a wall.
NAMED_ENUM(Constraints, None, Rotation, All);

/// Lets physics move its object. Its shape is all `Collider`s on the object and below it, down to the next body.
/// To put it elsewhere, move the object. Each activation is a new body, at a standstill.
class Body final : public Component {
    COMPONENT(Body, Component); // Fields: mass, gravityScale, damping, angularDamping, constraints, simulated.

public:
    void SetMass(float mass) { Change(mMass, mass); }
    void SetGravityScale(float scale) { Change(mGravityScale, scale); }
    /// The share of its velocity that it loses in a second, roughly.
    void SetDamping(float damping) { Change(mDamping, damping); }

    // Three ways to stop it, which stack.

    Constraints GetConstraints() const { return mConstraints; }
    void SetConstraints(Constraints constraints);
    bool IsHeld() const { return mConstraints == Constraints::All; }
    /// Not simulated: it stands still, touches nothing, and no query finds it.
    void SetSimulated(bool simulated) { Change(mSimulated, simulated); }
    /// Frozen: it stands still, but is solid and found, and afterwards goes on as fast as before.
    void SetFrozen(bool frozen) { mFrozen = frozen; }
    /// Stopped in none of these ways.
    bool IsFree() const { return mSimulated && !mFrozen && !IsHeld(); }

    /// World units a second.
    Vec2 Velocity() const { return mVelocity; }
    void SetVelocity(Vec2 velocity);
    /// Degrees a second, counter-clockwise.
    void SetAngularVelocity(float degrees);
    /// Acts on its middle during the next fixed step: the velocity changes by force / mass x `kTickSeconds`.
    /// Lost on a body that is not free.
    void AddForce(Vec2 force);
    /// See `PhysicsSettings::restSpeed`. One that is held or not simulated rests; freezing changes nothing.
    bool IsResting() const;

private:
    friend class Collider;
    friend class Physics;

    void OnActivated() override;
    void OnDeactivated() override;
    void OnMoved() override;
    void OnFieldsChanged() override { NoteChange(); }

    template <class T> void Change(T& field, T value) {
        if (std::exchange(field, value) != value) NoteChange();
    }
    void NoteChange();
    void CatchUp(b2World& world);
    void LeaveSolver();
    void TakeObjectsPlace();
    void ApplyMass();
    void ApplyVelocities();
    void Wake();
    void PrepareStep();
    void FinishStep();
    void MoveObject();

    float mMass = 1;
    float mGravityScale = 1;
    float mDamping = 0;
    float mAngularDamping = 0;
    Constraints mConstraints = Constraints::None;
    bool mSimulated = true;
    bool mFrozen = false;

    Vec2 mVelocity;
    float mAngularVelocity = 0;
    Vec2 mForce;
    int mSlowSteps = 0;

    b2Body* mInSolver = nullptr;
    uint64_t mCreationNumber = 0;
    bool mChanged = false;
    Transform mAgreedPlace; ///< The object's, when it and the solver last agreed.
};

} // namespace engine
