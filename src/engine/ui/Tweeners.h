#pragma once

// The kinds of tweener: `<also><ScaleTweener to="1.1" seconds="0.6" curve="SineInOut" style="PingPong"/></also>`

#include "engine/core/Color.h"
#include "engine/ui/Tweener.h"

namespace engine {

/// Tweens the alpha of its object's panel, or else of what the object draws.
class AlphaTweener : public ValueTweener<float> {
    COMPONENT(AlphaTweener, Tweener);

public:
    AlphaTweener() { from = to = 1; }
    float Value() const override;
    void SetValue(float value) override;
};

/// Tweens the colour of what its object draws.
class ColorTweener : public ValueTweener<Color> {
    COMPONENT(ColorTweener, Tweener);

public:
    Color Value() const override;
    void SetValue(Color value) override;
};

class PositionTweener : public ValueTweener<Vec2> {
    COMPONENT(PositionTweener, Tweener);

public:
    Vec2 Value() const override { return Object().Position(); }
    void SetValue(Vec2 value) override { Object().SetPosition(value); }
};

class ScaleTweener : public ValueTweener<Vec2> {
    COMPONENT(ScaleTweener, Tweener);

public:
    ScaleTweener() { from = to = {1, 1}; }
    Vec2 Value() const override { return Object().Scale(); }
    void SetValue(Vec2 value) override { Object().SetScale(value); }
};

/// Tweens its object's rotation, in degrees.
class RotationTweener : public ValueTweener<float> {
    COMPONENT(RotationTweener, Tweener);

public:
    float Value() const override { return Object().Rotation(); }
    void SetValue(float value) override { Object().SetRotation(value); }
};

/// Tweens the size of its object's widget.
class SizeTweener : public ValueTweener<Vec2> {
    COMPONENT(SizeTweener, Tweener);

public:
    Vec2 Value() const override;
    void SetValue(Vec2 value) override;
};

/// The amount of its object's picture.
class FillTweener : public ValueTweener<float> {
    COMPONENT(FillTweener, Tweener);

public:
    FillTweener() { from = to = 1; }
    float Value() const override;
    void SetValue(float value) override;
};

} // namespace engine
