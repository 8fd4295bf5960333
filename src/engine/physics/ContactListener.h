#pragma once

namespace engine {

class Collider;

/// A running component that also derives from this hears of the colliders on its object and, beside a `Body`,
/// of all colliders of that body.
class ContactListener {
public:
    /// Comes after the step, so it may change anything. At least one of the two belongs to a free body;
    /// a body that was stopped for a while may meet its old neighbours anew.
    virtual void OnContactBegan(Collider& own, Collider& other) = 0;

protected:
    ~ContactListener() = default;
};

} // namespace engine
