/*
 * Holds the Box2D world, converts between world units and metres, and finds the collider behind a
 * fixture. As the world's contact listener, Solver notes new contacts for Physics to deliver and
 * lets bodies through ceilings from above.
 */
#pragma once

// Box2D's side of physics. Only the source files of this folder include it.

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

#include <box2d/box2d.h>

namespace engine {

inline b2Vec2 ToMeters(Vec2 units) {
    const Vec2 meters = units / Physics::Get().Settings().unitsPerMeter;
    return {meters.x, meters.y};
}

inline Vec2 ToUnits(b2Vec2 meters) {
    return Vec2{meters.x, meters.y} * Physics::Get().Settings().unitsPerMeter;
}

// Relies on EnterSolver, which stores the collider's address in each fixture it makes.
inline Collider& ColliderOf(b2Fixture& fixture) {
    return *std::bit_cast<Collider*>(fixture.GetUserData().pointer);
}

struct Physics::Solver final : b2ContactListener {
    Solver() : world(ToMeters(Get().Settings().gravity)) {
        world.SetAllowSleeping(Get().Settings().allowsSleep);
        world.SetAutoClearForces(false); // A force lasts through all substeps.
        world.SetContactListener(this);
    }

    void BeginContact(b2Contact* contact) override {
        // Just noted, because the world is locked during its step.
        Get().mBegunContacts.emplace_back(ColliderOf(*contact->GetFixtureA()), ColliderOf(*contact->GetFixtureB()));
    }

    void PreSolve(b2Contact* contact, const b2Manifold*) override {
        const auto letsPass = [](b2Fixture& ceiling, b2Fixture& other) {
            // With the ceiling's centre at y 5, a body at 5.2 passes and one at 4.8 is stopped.
            return ColliderOf(ceiling).IsCeiling() &&
                   other.GetBody()->GetPosition().y > ceiling.GetAABB(0).GetCenter().y;
        };
        b2Fixture& first = *contact->GetFixtureA();
        b2Fixture& second = *contact->GetFixtureB();
        // Box2D enables the contact again in the next substep, so this is decided anew each time.
        if (letsPass(first, second) || letsPass(second, first)) contact->SetEnabled(false);
    }

    b2World world;
};

} // namespace engine
