#pragma once

#include "engine/core/Asset.h"
#include "engine/scene/Clone.h"

namespace engine {

/// A template: a tree of objects, read once from XML and copied as often as needed. docs/templates.md has the format.
/// Mistakes in it are reported as `Problem`s while it loads, and it goes on with what it has.
class Prefab {
public:
    /// "common/button" is "templates/common/button.prefab"; a name that ends in ".prefab" is a whole path.
    /// Fails only if there is no such file.
    static Result<Asset<Prefab>> Load(Assets& assets, std::string_view name);
    /// `file` is what complaints name, and gives the root its name unless the text does.
    static Asset<Prefab> FromText(std::string_view text, std::string_view file = "text.prefab");

    std::string_view Name() const { return mName; }
    /// To read what the template says without making it. It is outside the world, and none of its hooks has run.
    const SceneObject& Prototype() const { return *mPrototype; }
    /// A copy outside the world. What the template gives no layer is put on `layer`.
    std::unique_ptr<SceneObject> MakeDetached(Layer layer) const;

private:
    Prefab(Assets& assets, std::string_view name, std::string_view file, std::string_view text);
    void SpreadLayer(const SceneObject& original, SceneObject& copy, Layer layer) const;

    std::string mName;
    std::unique_ptr<SceneObject> mPrototype;
    std::vector<const SceneObject*> mWithOwnLayer;
};

/// A new copy under `parent` (null: among the roots), at the template's own place.
SceneObject& Instantiate(const Prefab& prefab, SceneObject* parent, const Prepare& prepare = {});
/// By the template's name. Null, and reported, if there is none.
SceneObject* Instantiate(std::string_view name, SceneObject* parent, const Prepare& prepare = {});

namespace detail {
Asset<Prefab> LoadPrefab(std::string_view name);
void ReportMissingComponent(const Prefab& prefab, const TypeInfo& type);
} // namespace detail

/// The copy's component T. If the template's root has none, that is reported and nothing is made.
template <class T> T* Instantiate(const Prefab& prefab, SceneObject* parent, const Prepare& prepare = {}) {
    if (prefab.Prototype().Find<T>()) return Instantiate(prefab, parent, prepare).Find<T>();
    detail::ReportMissingComponent(prefab, T::StaticType());
    return nullptr;
}

template <class T> T* Instantiate(std::string_view name, SceneObject* parent, const Prepare& prepare = {}) {
    const Asset<Prefab> prefab = detail::LoadPrefab(name);
    return prefab ? Instantiate<T>(*prefab, parent, prepare) : nullptr;
}

} // namespace engine
