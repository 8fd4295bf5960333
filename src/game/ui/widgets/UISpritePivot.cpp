/*
 * Lets the sprite's own pivot place the picture, and scales its area by `mPixelSize`.
 */
#include "game/ui/widgets/UISpritePivot.h"

#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"

namespace game {

DESCRIBE(UISpritePivot) {
    FIELD(mPivotCustom);
}

DESCRIBE(UI2DSpritePivot) {
    FIELD(mPixelSize);
}

Vec2 UI2DSpritePivot::PivotFraction() const {
    return GetSprite() ? GetSprite()->pivot : Picture::PivotFraction();
}

// Scales both corners about the origin: with a factor of 2, -5 to 15 becomes -10 to 30.
Rect UI2DSpritePivot::Area() const {
    const Rect area = Picture::Area();
    return {area.min * mPixelSize, area.max * mPixelSize};
}

} // namespace game
