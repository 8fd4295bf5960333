#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// Gets a new copy before any of its hooks has run: to place it, switch it off, or hand it its data.
using Prepare = std::function<void(SceneObject&)>;

/// A deep copy outside the world, with the same names, places and described fields. `Link`s and `Call`s that
/// lead into the original lead into the copy; those that lead elsewhere stay.
std::unique_ptr<SceneObject> CopyDetached(const SceneObject& original);

/// Such a copy under `parent` (null: among the roots). For rows made after a model that stands in the window.
SceneObject& Clone(const SceneObject& original, SceneObject* parent, const Prepare& prepare = {});

} // namespace engine
