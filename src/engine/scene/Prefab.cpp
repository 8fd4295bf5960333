/*
 * Loads templates and makes objects from them. The text is built once into a prototype that stays
 * outside the world; each use copies it, spreads a layer over the copy, lets the caller prepare it
 * and only then adopts it into the scene.
 */
#include "engine/scene/Prefab.h"

#include "engine/core/Assets.h"
#include "engine/scene/PrefabBuilder.h"
#include "engine/scene/TemplateFile.h"

#include <set>

namespace engine {
namespace {

/// A template that is used five times has its mistakes five times; one complaint will do.
BuiltPrefab BuildComplainingOnce(Assets& assets, std::string_view file, std::string_view text) {
    std::optional<ProblemCollector> collector(std::in_place);
    BuiltPrefab built = BuildPrefab(PrefabPlan(assets, file, text));
    const std::vector<Problem> problems = collector->Problems();
    // The collector must be gone before Report is called below, or the problems would be collected
    // again instead of passed on.
    collector.reset();

    std::set<std::string> said;
    for (const Problem& problem : problems) {
        if (said.insert(problem.ToString()).second) Report(problem);
    }
    return built;
}

} // namespace

Result<Asset<Prefab>> Prefab::Load(Assets& assets, std::string_view name) {
    const Result<TemplateFile> file = ReadTemplateFile(assets, name, ".prefab");
    if (!file) return file.Why();
    return Asset<Prefab>(new Prefab(assets, name, file->path, file->text));
}

Asset<Prefab> Prefab::FromText(std::string_view text, std::string_view file) {
    return Asset<Prefab>(new Prefab(Assets::Get(), file, file, text));
}

Prefab::Prefab(Assets& assets, std::string_view name, std::string_view file, std::string_view text) : mName(name) {
    BuiltPrefab built = BuildComplainingOnce(assets, file, text);
    mPrototype = std::move(built.root);
    // These point to objects within mPrototype's tree; moving the root's pointer doesn't move the
    // objects.
    mWithOwnLayer = std::move(built.withOwnLayer);
}

std::unique_ptr<SceneObject> Prefab::MakeDetached(Layer layer) const {
    std::unique_ptr<SceneObject> copy = CopyDetached(*mPrototype);
    SpreadLayer(*mPrototype, *copy, layer);
    return copy;
}

void Prefab::SpreadLayer(const SceneObject& original, SceneObject& copy, Layer layer) const {
    // This ends the whole branch, not just this object: the objects below got their layer from it
    // when the prototype was built, and the copy has kept it.
    if (std::ranges::find(mWithOwnLayer, &original) != mWithOwnLayer.end()) return;
    copy.SetLayer(layer);
    // Both trees are walked in step, which relies on the copy having the same children in the same
    // order.
    auto copiedChild = copy.Children().begin();
    for (const SceneObject& child : original.Children()) {
        SpreadLayer(child, *copiedChild, layer);
        ++copiedChild;
    }
}

SceneObject& Instantiate(const Prefab& prefab, SceneObject* parent, const Prepare& prepare) {
    // Objects without a layer of their own thus take that of the parent they are put under.
    std::unique_ptr<SceneObject> copy = prefab.MakeDetached(parent ? parent->GetLayer() : kDefaultLayer);
    if (prepare) prepare(*copy);
    return SceneObject::Adopt(std::move(copy), parent);
}

SceneObject* Instantiate(std::string_view name, SceneObject* parent, const Prepare& prepare) {
    // Held here so that the template lasts until its copy is made.
    const Asset<Prefab> prefab = detail::LoadPrefab(name);
    return prefab ? &Instantiate(*prefab, parent, prepare) : nullptr;
}

Asset<Prefab> detail::LoadPrefab(std::string_view name) {
    return Assets::Get().Load<Prefab>(name);
}

void detail::ReportMissingComponent(const Prefab& prefab, const TypeInfo& type) {
    Report({std::string(prefab.Name()), 0, fmt::format("its root has no {}.", type.name)});
}

} // namespace engine
