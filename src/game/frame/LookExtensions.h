#pragma once

// Shortcuts for what is seen. Given a null or destroyed animator or object, each does nothing.

#include "engine/motion/Curve.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "game/frame/ObjectExtensions.h"

namespace engine {
class Animator;
}

namespace game {

void SetPlayEvent(Ref<Animator> animator, std::string_view state);
void SetIntegerEvent(Ref<Animator> animator, std::string_view name, int value);
void SetBoolEvent(Ref<Animator> animator, std::string_view name, bool value);
/// Moves a looping state to this share of its length, so that equal things don't move in step.
void SetTimeForCurrentClip(Ref<Animator> animator, float fraction);

// These concern everything active on the object and below it. Materials that are shared stay as they are.

void PlayParticles(Ref<SceneObject> object, Subsystems subsystems);
void StopParticles(Ref<SceneObject> object, Subsystems subsystems);
void SetRenderQueue(Ref<SceneObject> object, int queue);

template <class T = Renderer> void SetMaterialShader(Ref<SceneObject> object, std::string_view shader) {
    for (T* renderer : FindAllActive<T>(object)) renderer->OwnMaterial().SetShader(shader);
}

/// Only where the shader knows the property.
template <class T = Renderer> void SetMaterialFloat(Ref<SceneObject> object, std::string_view name, float value) {
    for (T* renderer : FindAllActive<T>(object)) {
        const Material* material = renderer->GetMaterial();
        if (material && material->Has(name)) renderer->OwnMaterial().Set(name, value);
    }
}

/// Each material, of inactive renderers too, goes from `startAlpha` back to the alpha that it has now.
void DOFadeIn(Ref<SceneObject> object, float startAlpha, float seconds, const Curve& ease);

} // namespace game
