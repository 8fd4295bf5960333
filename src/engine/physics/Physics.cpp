/*
 * Runs the fixed step and owns the solver's life. A step hands over noted changes, prepares the
 * bodies, lets Box2D run its substeps, moves the objects and then tells the contacts gathered on
 * the way. Contacts wait until the end because listeners may change bodies and colliders, which
 * Box2D forbids during its step.
 */
#include "engine/physics/Physics.h"

#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/ContactListener.h"
#include "engine/physics/Solver.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

/// Either side may have been removed by an earlier listener.
void TellContact(Ref<Collider> own, Ref<Collider> other) {
    const auto lasts = [&] { return own && other && own->IsRunning() && other->IsRunning(); };
    const auto tell = [&](const SceneObject& object) {
        for (Component& component : object.Components()) {
            auto* listener = dynamic_cast<ContactListener*>(&component);
            // Checked anew before each listener, as the one before may have switched off or
            // removed either collider.
            if (listener && component.IsRunning() && lasts()) listener->OnContactBegan(*own, *other);
        }
    };
    if (!lasts()) return;
    const SceneObject& object = own->Object();
    const Body* body = own->FindBody();
    tell(object);
    // If the body sits on the collider's own object, its listeners have just been told.
    if (body && &body->Object() != &object) tell(body->Object());
}

} // namespace

// Defined here because unique_ptr needs the complete Solver to destroy it.
Physics::Physics() = default;
Physics::~Physics() = default;

void Physics::BeginWorld(const PhysicsSettings& settings) {
    ASSERT(settings.unitsPerMeter > 0 && settings.substeps > 0);
    // Colliders and bodies must let go while the old world still exists, since they destroy their
    // parts in it. The marks they leave make the next CatchUp build them anew.
    for (Collider* collider : mColliders) collider->LeaveSolver();
    for (Body* body : mBodies) body->LeaveSolver();
    mSolver.reset();
    mBegunContacts.clear();
    mSettings = settings;
}

Physics::Solver& Physics::CatchUp() {
    if (!mSolver) mSolver = std::make_unique<Solver>();
    if (std::exchange(mChanged, false)) {
        // Bodies come first: a collider creates its fixture on its body's Box2D body.
        for (Body* body : mBodies) body->CatchUp(mSolver->world);
        for (Collider* collider : mColliders) collider->CatchUp(mSolver->world);
    }
    return *mSolver;
}

void Physics::Step() {
    // So freezing everything costs nothing, and a stack that thaws still knows the weight it bears.
    if (std::ranges::none_of(mBodies, &Body::IsFree)) return;

    b2World& world = CatchUp().world;
    for (Body* body : mBodies) body->PrepareStep();
    // Read after CatchUp, which may set it.
    if (std::exchange(mWakesAll, false)) {
        for (Body* body : mBodies) body->Wake();
    }
    const float seconds = kTickSeconds / static_cast<float>(mSettings.substeps);
    for (int i = 0; i < mSettings.substeps; ++i) {
        world.Step(seconds, mSettings.velocityPasses, mSettings.positionPasses);
    }
    world.ClearForces();

    MoveObjects();
    DeliverContacts();
}

void Physics::MoveObjects() {
    for (Body* body : mBodies) body->FinishStep();
    // Moving a parent's object drags the bodies below it, so they are put back afterwards. That
    // may displace bodies deeper down, which join the list; hence the loop until it is empty.
    while (!mDisplaced.empty()) {
        Body* body = mDisplaced.back();
        mDisplaced.pop_back();
        body->MoveObject();
    }
}

void Physics::DeliverContacts() {
    for (size_t i = 0; i < mBegunContacts.size(); ++i) { // NOLINT(modernize-loop-convert): a listener may empty it
        // Copies the pair, since a listener that calls BeginWorld clears the vector.
        const auto [a, b] = mBegunContacts[i];
        TellContact(a, b);
        TellContact(b, a);
    }
    mBegunContacts.clear();
}

} // namespace engine
