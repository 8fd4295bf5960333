#pragma once

#include "engine/scene/PrefabPlan.h"
#include "engine/scene/SceneObject.h"

namespace engine {

struct BuiltPrefab {
    std::unique_ptr<SceneObject> root;
    std::vector<const SceneObject*> withOwnLayer;
};

/// The second half of loading a template: makes its objects, fills their fields, wires them, and checks the whole.
BuiltPrefab BuildPrefab(const PrefabPlan& plan);

} // namespace engine
