#pragma once

#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// A picture whose natural size is even, so that its edges fall on whole units around a pivot in the middle.
/// A sprite of odd size gets an empty strip on its right or at its top. No other padding exists: our atlases trim
/// nothing.
class EvenPicture : public Picture {
    COMPONENT(EvenPicture, Picture);

protected:
    Vec2 NaturalSize() const override;
    const Texture* Fill(std::vector<Vertex>& quads, Color color) override;
};

/// A picture whose origin is any point of it, not just one of the nine. It is never smaller than its border.
class UISpritePivot : public EvenPicture {
    COMPONENT(UISpritePivot, EvenPicture); // Fields: mPivotCustom, mAtlas.

public:
    Vec2 PivotFraction() const override { return mPivotCustom; }
    Rect Area() const override;

private:
    void OnCreated() override;

    Vec2 mPivotCustom{0.5f, 0.5f}; ///< From (0, 0) at the lower left to (1, 1).
    std::string mAtlas;            ///< Without a sprite of its own it shows the first of this atlas.
};

/// A picture whose origin is the one that its sprite was drawn with, and whose border is its own.
class UI2DSpritePivot : public EvenPicture {
    COMPONENT(UI2DSpritePivot, EvenPicture); // Fields: mPixelSize, mBorder, nextSprite.

public:
    Vec2 PivotFraction() const override;
    Rect Area() const override;
    void SetBorder(Vec4 border) { Change(mBorder, border); }

    /// Becomes its sprite at the next update.
    Asset<Sprite> nextSprite;

private:
    void Update() override;
    Source GetSource() const override;

    float mPixelSize = 1; ///< A factor on its size.
    Vec4 mBorder;         ///< Left, bottom, right, top, in the sprite's units.
};

} // namespace game
