#pragma once

#include "engine/ui/Widget.h"
#include "game/frame/Game.h"

namespace game {

/// A glow that sweeps to and fro over a strip. Those on objects of the same name move as one.
class UIThemeWindowGlow : public Component {
    COMPONENT(UIThemeWindowGlow, Component); // Fields: mWindowGlow, mWindowGlowBG. Operations: UpdateGlow.

public:
    struct GlowInfo {
        float x = 0;
        float dir = 1; ///< 1 is to the right, -1 to the left.
        int64_t updateFrame = -1;
    };

    /// By so many units, but once a tick for all of a name. A glow as wide as its strip stands still.
    void UpdateGlow(float move);

protected:
    void OnCreated() override;

private:
    GlowInfo& CurInfo() const;
    void Move(GlowInfo& info, float move) const;

    Link<SceneObject> mWindowGlow;
    Link<Widget> mWindowGlowBG;
    float mGlowStart = 0;
    float mGlowMoveLimit = 0;
};

} // namespace game
