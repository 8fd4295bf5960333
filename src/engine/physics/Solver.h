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
        Get().mBegunContacts.emplace_back(ColliderOf(*contact->GetFixtureA()), ColliderOf(*contact->GetFixtureB()));
    }

    b2World world;
};

} // namespace engine
