/*
 * Measures what widgets occupy and converts between the spaces of objects. WidgetBounds walks down
 * a tree, carrying along a transform into the target space, and merges the areas it meets.
 * ShiftToCover works on plain rectangles, one axis at a time.
 */
#include "engine/ui/Bounds.h"

#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

void Include(std::optional<Rect>& bounds, const Rect& more) {
    // The first rectangle is merged with itself, so the origin does not slip into the bounds.
    bounds = bounds.value_or(more).With(more);
}

void Gather(const SceneObject& object, const Transform& toSpace, Inactive inactive, std::optional<Rect>& bounds) {
    for (const Component& component : object.Components()) {
        const auto* widget = dynamic_cast<const Widget*>(&component);
        if (widget && widget->IsEnabled()) Include(bounds, toSpace.Bounds(widget->Area()));
    }
    for (const SceneObject& child : object.Children()) {
        if (inactive == Inactive::Skip && !child.IsActiveSelf()) continue;
        const Transform childToSpace = toSpace * child.ToParent();
        const Panel* panel = child.Find<Panel>();
        // Nothing below a clipping panel is visited, as content scrolled out of its region would
        // enlarge the bounds.
        if (panel && panel->GetClipping() != Clipping::None) Include(bounds, childToSpace.Bounds(panel->ClipRegion()));
        else Gather(child, childToSpace, inactive, bounds);
    }
}

float ShiftWithin(float toAlignMin, float toAlignMax) {
    // Zero if it lies between the two alignments, else the nearer one. A rect from 0 to 10 in a
    // frame from 20 to 50 has the alignments 20 and 40 and shifts by 20; one from 0 to 100 has 20
    // and -50 and stays.
    return std::clamp(0.0f, std::min(toAlignMin, toAlignMax), std::max(toAlignMin, toAlignMax));
}

} // namespace

Transform TransformBetween(const SceneObject& from, const SceneObject& to) {
    Transform transform;
    for (const SceneObject* object = &from; object != &to; object = object->Parent()) {
        // The climb has passed the root without meeting `to`, so the way leads through the world,
        // which needs a `to` that can be inverted.
        if (!object) return to.ToWorld().Inverse() * from.ToWorld();
        transform = object->ToParent() * transform;
    }
    return transform;
}

Rect WidgetBounds(const SceneObject& content, const SceneObject& space, Inactive inactive) {
    std::optional<Rect> bounds;
    Gather(content, TransformBetween(content, space), inactive, bounds);
    return bounds.value_or(Rect());
}

Vec2 ShiftToCover(const Rect& rect, const Rect& frame) {
    const Vec2 low = frame.min - rect.min;
    const Vec2 high = frame.max - rect.max;
    return {ShiftWithin(low.x, high.x), ShiftWithin(low.y, high.y)};
}

} // namespace engine
