#pragma once

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/core/Service.h"
#include "engine/scene/Layer.h"

#include <memory>
#include <vector>

namespace engine {

class Body;
class Camera;
class Collider;

/// Lengths are world units, here and in all of physics.
struct PhysicsSettings {
    /// The solver is at its best with moving things of about one metre.
    float unitsPerMeter = 1;
    Vec2 gravity{0, -9.81f};
    /// Into how many parts a fixed step is cut. The passes count for each part.
    int substeps = 1;
    int velocityPasses = 8;
    int positionPasses = 3;
    /// Sleep only saves time; `Body::IsResting` doesn't depend on it.
    bool allowsSleep = true;
    /// A body rests once it has been slower than this for so long.
    float restSpeed = 0.3f;
    float restSeconds = 0.25f;
};

/// Moves all running `Body`s, and finds `Collider`s by their place.
class Physics : public Service<Physics> {
public:
    Physics();
    ~Physics();

    /// Forgets all that the solver has learnt, so that the same start leads to the same end.
    /// Bodies that are running move into the new world with their places and velocities.
    void BeginWorld(const PhysicsSettings& settings);
    const PhysicsSettings& Settings() const { return mSettings; }

    /// `kTickSeconds` pass; then the contacts that began are told to their `ContactListener`s.
    void Step();

    // Each query fills `found` anew, oldest first, and sees all that was changed up to the call.
    // Keep the vector, and a query allocates nothing.

    void OverlapCircle(Vec2 center, float radius, LayerMask layers, std::vector<Collider*>& found);
    void OverlapBox(const Rect& box, LayerMask layers, std::vector<Collider*>& found);
    void OverlapPoint(Vec2 point, LayerMask layers, std::vector<Collider*>& found);
    void OverlapScreenPoint(const Camera& camera, Vec2 pixel, LayerMask layers, std::vector<Collider*>& found);

private:
    friend class Body;
    friend class Collider;

    struct Solver;

    /// Components only take note of changes; this hands them to the solver.
    Solver& CatchUp();
    void MoveObjects();
    void DeliverContacts();

    PhysicsSettings mSettings;
    std::unique_ptr<Solver> mSolver; ///< Made when first needed.
    // The running ones, oldest first.
    std::vector<Body*> mBodies;
    std::vector<Collider*> mColliders;
    uint64_t mCreationCount = 0;
    bool mChanged = false;
    /// The solver doesn't notice when something is put into a sleeping body, or pulled from under it.
    bool mWakesAll = false;

    const Body* mMover = nullptr;  ///< The body that is moving its object just now.
    std::vector<Body*> mDisplaced; ///< Bodies below it, whose objects it takes along unasked.
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> mBegunContacts;
};

} // namespace engine
