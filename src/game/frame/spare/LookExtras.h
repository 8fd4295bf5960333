#pragma once

// More in the manner of LookExtensions.h.

#include "engine/motion/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Shader.h"
#include "game/frame/LookExtensions.h"
#include "game/frame/spare/ObjectExtras.h"

namespace game {

inline void SetPlayEvent(Ref<Animator> animator, std::string_view state) {
    if (animator) animator->Play(state);
}

// These concern everything active on the object and below it. Materials that are shared stay as they are.

inline void PlayParticles(Ref<SceneObject> object, Subsystems subsystems) {
    for (ParticleSystem* system : FindAllActive<ParticleSystem>(object)) system->Play(subsystems);
}

inline void StopParticles(Ref<SceneObject> object, Subsystems subsystems) {
    for (ParticleSystem* system : FindAllActive<ParticleSystem>(object)) system->Stop(subsystems);
}

inline void SetRenderQueue(Ref<SceneObject> object, int queue) {
    for (Renderer* renderer : FindAllActive<Renderer>(object)) renderer->OwnMaterial().SetQueue(queue);
}

template <class T = Renderer> void SetMaterialShader(Ref<SceneObject> object, std::string_view shader) {
    for (T* renderer : FindAllActive<T>(object)) renderer->OwnMaterial().SetShader(shader);
}

/// Skips each material whose shader lacks the property.
template <class T = Renderer> void SetMaterialFloat(Ref<SceneObject> object, std::string_view name, float value) {
    for (T* renderer : FindAllActive<T>(object)) {
        const Material* material = renderer->GetMaterial();
        if (material && material->Has(name)) renderer->OwnMaterial().Set(name, value);
    }
}

/// Whether they are two shaders of one name, as after a reload. A shader is not equal to itself.
inline bool EqualShader(const Shader* from, const Shader* to) {
    return from && to && from != to && from->Name() == to->Name();
}

// These change the materials themselves. They skip null ones, and those whose shader lacks the property.

inline void SetMaterialShader(std::span<Material* const> materials, std::string_view shader) {
    for (Material* material : materials) {
        if (material) material->SetShader(shader);
    }
}

inline void SetMaterialFloat(std::span<Material* const> materials, std::string_view name, float value) {
    for (Material* material : materials) {
        if (material && material->Has(name)) material->Set(name, value);
    }
}

inline void SetMaterialColor(std::span<Material* const> materials, std::string_view name, Color color) {
    for (Material* material : materials) {
        if (material && material->Has(name)) material->Set(name, Vec4{color.r, color.g, color.b, color.a});
    }
}

/// Our shaders have no variants: a keyword is a number property that is 0 or 1.
inline void SetMaterialKeyword(std::span<Material* const> materials, std::string_view keyword, bool enable) {
    SetMaterialFloat(materials, keyword, enable ? 1 : 0);
}

} // namespace game
