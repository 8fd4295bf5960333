#pragma once

#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
class TextRenderer;
} // namespace engine

namespace gallery {

/// One of the game's moves: a block that makes it, over a plot of its curve.
class CurveCard : public engine::HitBox, public engine::TouchListener {
    COMPONENT(CurveCard, HitBox);

public:
    void Play();

private:
    void CheckTemplate(std::vector<std::string>& complaints) const override;
    void OnCreated() override;
    void OnPress(const engine::Touch&) override { Play(); }
    engine::Routine Perform();
    engine::Vec2 PlotPoint(float share) const;

    engine::Link<engine::SceneObject> mBlock;
    engine::Link<engine::SpriteRenderer> mCushion;
    engine::Link<engine::SpriteRenderer> mPatch;
    engine::Link<engine::SceneObject> mThread;
    engine::Link<engine::SceneObject> mBead;
    engine::Link<engine::TextRenderer> mName;
    engine::Link<engine::ParticleSystem> mCrumbs;
    std::string mMove;
    std::string mColour;

    float mHighest = 1; ///< Of the curve.
};

} // namespace gallery
