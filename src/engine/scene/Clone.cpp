/*
 * Copies a tree of scene objects in two passes. The first makes each object and component, copies
 * their fields and notes which copy belongs to which original. The second goes through the copied
 * fields and turns links and calls that still point into the original towards the copies. It has
 * to wait for the whole tree, since a link may lead to an object that is copied later.
 */
#include "engine/scene/Clone.h"

#include "engine/core/Log.h"
#include "engine/scene/Call.h"

#include <algorithm>
#include <typeinfo>

namespace engine {
namespace {

class Copier {
public:
    std::unique_ptr<SceneObject> Copy(const SceneObject& original) {
        std::unique_ptr<SceneObject> copy = CopyTree(original);
        // CopyOf searches by halves, so the pairs must be sorted by original, and none may be
        // added after this.
        std::ranges::sort(mPairs, {}, &Pair::original);
        copy->ForEachBelow<Component>(Inactive::Include, [this](Component& each) { Redirect(each.Type(), &each); });
        return copy;
    }

private:
    struct Pair {
        const Referable* original;
        Referable* copy;
    };

    std::unique_ptr<SceneObject> CopyTree(const SceneObject& original) {
        std::unique_ptr<SceneObject> copy = SceneObject::MakeDetached(original.Name());
        mPairs.push_back({&original, copy.get()});
        copy->SetTag(original.Tag());
        copy->SetLayer(original.GetLayer());
        copy->SetActive(original.IsActiveSelf());
        copy->SetPosition(original.Position());
        copy->SetRotation(original.Rotation());
        copy->SetScale(original.Scale());
        for (const Component& component : original.Components()) CopyComponent(component, *copy);
        for (const SceneObject& child : original.Children()) SceneObject::Adopt(CopyTree(child), copy.get());
        return copy;
    }

    void CopyComponent(const Component& original, SceneObject& object) {
        const TypeInfo& type = original.Type();
        // Without a component here, links to the original one find no pair and go on pointing to
        // it.
        if (!type.make) return LogWarning("A {} can't be copied: it needs arguments to be made.", type.name);
        Component& copy = object.Add(type);
        // A class without its own Type() reports that of its base, so `make` builds only the base.
        if (typeid(copy) != typeid(original)) {
            LogWarning("A component of \"{}\" is copied as a mere {}: it is no COMPONENT.", object.Name(), type.name);
        }
        for (const Field& field : type.fields) field.type->copy(field.In(&copy), field.In(&original));
        mPairs.push_back({&original, &copy});
    }

    Referable* CopyOf(const Referable* original) const {
        const auto found = std::ranges::lower_bound(mPairs, original, {}, &Pair::original);
        // lower_bound gives the first pair not below the original, which may be another one or the
        // end. Null means that the target lies outside the copied tree.
        return found != mPairs.end() && found->original == original ? found->copy : nullptr;
    }

    void Redirect(const TypeInfo& type, void* owner) const {
        for (const Field& field : type.fields) Redirect(*field.type, field.In(owner));
    }

    void Redirect(const ValueType& type, void* value) const {
        if (type.kind == ValueKind::Link) {
            if (Referable* copy = CopyOf(type.target(value))) type.bind(value, copy);
        } else if (type.kind == ValueKind::Call) {
            Link<Component>& target = static_cast<Call*>(value)->target;
            if (Referable* copy = CopyOf(target.Get())) target = static_cast<Component*>(copy);
        } else if (type.kind == ValueKind::Record) {
            Redirect(type.record(), value);
        } else if (type.kind == ValueKind::List) {
            for (size_t i = 0; i < type.count(value); ++i) Redirect(*type.element, type.at(value, i));
        }
    }

    std::vector<Pair> mPairs;
};

} // namespace

std::unique_ptr<SceneObject> CopyDetached(const SceneObject& original) {
    return Copier().Copy(original);
}

SceneObject& Clone(const SceneObject& original, SceneObject* parent, const Prepare& prepare) {
    std::unique_ptr<SceneObject> copy = CopyDetached(original);
    // The copy is still detached here; Adopt puts it under its parent only afterwards.
    if (prepare) prepare(*copy);
    return SceneObject::Adopt(std::move(copy), parent);
}

} // namespace engine
