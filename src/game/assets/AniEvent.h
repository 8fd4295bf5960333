#pragma once

// What an animation can call, with a row's index: `<Event time="0.2" call="ShowEffect(119504)"/>`.

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

class AniEvent : public Component {
    COMPONENT(AniEvent, Component);

public:
    void ShowEffect(int index);
    /// Under this object, unless the effect has a pool; unturned.
    void ShowEffectAttachParent(int index);
    /// ... and unscaled.
    void ShowEffectAttachParentScale(int index);

private:
    SceneObject* ShowAttached(int index);
};

class EffectAniEvent : public Component {
    COMPONENT(EffectAniEvent, Component);

public:
    /// Plays the effect where this object is now. The effect doesn't follow the object.
    void CreateEffect(int index);
    void PlaySound(int index);
    void DuckMusic();
    /// Raises `EventCameraShake`.
    void OnCameraShakeEvent(int index);
};

} // namespace game
