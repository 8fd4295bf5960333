#pragma once

#include "engine/core/Color.h"
#include "engine/ui/Tweener.h"
#include "game/frame/Game.h"

namespace game {

/// The intensity of its object's `UISpriteBurn`.
class TweenBurn : public ValueTweener<float> {
    COMPONENT(TweenBurn, Tweener);

public:
    static TweenBurn& Begin(SceneObject& object, float seconds, float intensity) {
        return BeginTweener<TweenBurn>(object, seconds, intensity);
    }
    float Value() const override;
    void SetValue(float value) override;
};

/// The outline of the first label on or below its object; on a renderer that is no widget, its colour.
class TweenLabelEffectColor : public ValueTweener<Color> {
    COMPONENT(TweenLabelEffectColor, Tweener);

public:
    static TweenLabelEffectColor& Begin(SceneObject& object, float seconds, Color color) {
        return BeginTweener<TweenLabelEffectColor>(object, seconds, color);
    }
    Color Value() const override;
    void SetValue(Color value) override;
};

struct TweenSimulatorData {
    bool mReversePlay = false;
    std::vector<Link<Tweener>> mTweener;

    /// Each from its beginning.
    void Play() const;

    DESCRIBED(TweenSimulatorData);
};

/// Plays one of several groups of tweeners: `call="TweenPlay(1)"`.
class TweenSimulator : public Component {
    COMPONENT(TweenSimulator, Component); // Fields: mTweenSquence.

public:
    void TweenPlay(int index);

private:
    std::vector<TweenSimulatorData> mTweenSquence;
};

} // namespace game
