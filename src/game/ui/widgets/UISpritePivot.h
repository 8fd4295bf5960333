#pragma once

#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// A picture whose origin is any point of it, not just one of the nine.
class UISpritePivot : public Picture {
    COMPONENT(UISpritePivot, Picture); // Fields: mPivotCustom.

public:
    Vec2 PivotFraction() const override { return mPivotCustom; }

private:
    Vec2 mPivotCustom{0.5f, 0.5f}; ///< From (0, 0) at the lower left to (1, 1).
};

/// A picture whose origin is the one that its sprite was drawn with.
class UI2DSpritePivot : public Picture {
    COMPONENT(UI2DSpritePivot, Picture); // Fields: mPixelSize.

public:
    Vec2 PivotFraction() const override;
    Rect Area() const override;

private:
    float mPixelSize = 1; ///< A factor on its size.
};

} // namespace game
