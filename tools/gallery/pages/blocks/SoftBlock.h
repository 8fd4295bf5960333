#pragma once

#include "engine/physics/Body.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Prefab.h"
#include "game/puzzle/board/tiles/LandingSense.h"

namespace gallery {

/// One block of the page *Blocks*: how it looks, sounds and gives way. Only its picture is ever squashed or turned,
/// never its body.
class SoftBlock final : public engine::Component {
    COMPONENT(SoftBlock, Component);

public:
    static constexpr int kColorCount = 6;

    int GetColor() const { return mColor; }
    void SetColor(int color);
    engine::Body& GetBody() const { return *mBody; }

    void Press();
    void Release();
    /// Shakes its head.
    void Refuse();
    void SwellInto(int color);
    /// Swells after the delay, sounding that step of the scale, and then bursts. Until then it holds its place.
    void Pop(float delaySeconds, int step);
    bool IsPopping() const { return mPopping; }
    bool IsResting() const { return !mPopping && mBody->IsResting(); }

    /// Once for each fixed step. If it came fast and was stopped, it squashes and answers true.
    bool FeelLanding();

private:
    enum class Eyes { Open, Squeezed };

    void Show(Eyes eyes);
    engine::Routine SwellAndBurst(float delaySeconds, int step);

    engine::Link<engine::Body> mBody;
    engine::Link<engine::SceneObject> mTop; ///< The picture hangs from it, so that it squashes against what is above.
    engine::Link<engine::SpriteRenderer> mPicture;
    engine::Asset<engine::Prefab> mBurst;

    int mColor = 0;
    bool mPopping = false;
    game::LandingSense mLanding;
};

} // namespace gallery
