#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// From the space of one object into that of another. Exact, also at a scale of 0, if `to` is above `from`.
Transform TransformBetween(const SceneObject& from, const SceneObject& to);

/// Around the areas of all widgets on and below `content`, in the space of `space`; a point at its origin if there
/// are none. A clipping panel below `content` counts with its clip region. `Inactive::Skip` leaves out what is switched
/// off below `content`, which itself may be hidden.
Rect WidgetBounds(const SceneObject& content, const SceneObject& space, Inactive inactive = Inactive::Skip);
inline Rect WidgetBounds(const SceneObject& content, Inactive inactive = Inactive::Skip) {
    return WidgetBounds(content, content, inactive);
}

/// The least shift of `rect` after which, on each axis, it lies within `frame`, or covers it if it is the larger.
Vec2 ShiftToCover(const Rect& rect, const Rect& frame);

} // namespace engine
