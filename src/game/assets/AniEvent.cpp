/*
 * Gives animations a set of calls that start effects, sounds, music ducking and camera shakes.
 * Both components get their effects through Show, which asks the effect manager for one from a
 * pool or a new one. They differ in placement: AniEvent can attach the effect to its own object,
 * while EffectAniEvent only copies the position.
 */
#include "game/assets/AniEvent.h"

#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"

namespace game {
namespace {

SceneObject* Show(int index, SceneObject* parent) {
    EffectManager* effects = EffectManager::Instance();
    // Null when there is no manager, or when it has nothing for the index, so callers test the
    // result before they touch it.
    return effects ? effects->GetPoolOrInstanceObject(index, parent) : nullptr;
}

} // namespace

DESCRIBE(AniEvent) {
    OPERATION(ShowEffect);
    OPERATION(ShowEffectAttachParent);
    OPERATION(ShowEffectAttachParentScale);
}

void AniEvent::ShowEffect(int index) {
    Show(index, nullptr);
}

void AniEvent::ShowEffectAttachParent(int index) {
    ShowAttached(index);
}

void AniEvent::ShowEffectAttachParentScale(int index) {
    if (SceneObject* effect = ShowAttached(index)) effect->SetScale(1);
}

SceneObject* AniEvent::ShowAttached(int index) {
    SceneObject* effect = Show(index, &Object());
    if (effect) effect->SetRotation(0);
    return effect;
}

DESCRIBE(EffectAniEvent) {
    OPERATION(CreateEffect);
    OPERATION(PlaySound);
    OPERATION(DuckMusic);
    OPERATION(OnCameraShakeEvent);
}

void EffectAniEvent::CreateEffect(int index) {
    // No parent is given, so the effect doesn't start out at this object and has to be moved in
    // world coordinates.
    if (SceneObject* effect = Show(index, nullptr)) effect->SetWorldPosition(Object().WorldPosition());
}

void EffectAniEvent::PlaySound(int index) {
    SoundManager::PlaySound(index);
}

void EffectAniEvent::DuckMusic() {
    Audio::Get().Music().Duck();
}

void EffectAniEvent::OnCameraShakeEvent(int index) {
    UIEvent::Invoke<EventCameraShake>(index);
}

} // namespace game
