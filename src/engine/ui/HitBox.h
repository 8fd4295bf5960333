#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Call.h"
#include "engine/scene/Layer.h"

#include <vector>

namespace engine {

class Camera;

/// A rectangle that can be touched. On the UI layer it takes the touches that begin on it: it calls its operation
/// when it is clicked, and tells the `TouchListener`s of its object all that happens.
class HitBox : public Component {
    COMPONENT(HitBox, Component);

public:
    /// All running boxes on these layers under a screen point, topmost first.
    static std::vector<HitBox*> AllAt(Vec2 screenPoint, const Camera& camera, LayerMask layers);

    /// On the UI layer a box reaches at least so many UI units each way, whatever its area.
    static constexpr float kLeastSize = 88;

    /// In its object's space. Without a size of its own, it covers its object's widget, picture or clip region.
    virtual Rect Area() const;
    void SetArea(Rect area);
    /// That of what its object draws, or else of the nearest thing drawn below or above it.
    virtual uint64_t SortKey() const;
    /// Never where its object is clipped away.
    virtual bool Contains(Vec2 worldPoint) const;

    void Click() const { mCall(); }

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    friend class TouchRouter;

    bool AreaContains(Vec2 worldPoint, float leastWorldSize) const;

    Vec2 mCenter;
    Vec2 mSize;
    Call mCall;
};

} // namespace engine
