#pragma once

#include "engine/ui/BasicPicture.h"

namespace engine {

/// A sprite in a window: `<Picture sprite="panel" size="904,1200"/>`
class Picture : public BasicPicture {
    COMPONENT(Picture, BasicPicture); // Fields: sprite.

public:
    const Asset<Sprite>& GetSprite() const { return mSprite; }
    void SetSprite(Asset<Sprite> sprite) { Change(mSprite, std::move(sprite)); }
    /// An unknown name is reported once, and nothing is drawn; nor is for an empty one.
    void SetSprite(std::string_view name);

protected:
    static Source SourceOf(const Sprite* sprite);
    Source GetSource() const override { return SourceOf(mSprite.get()); }

private:
    Asset<Sprite> mSprite;
};

/// A picture that is in no atlas: a tip, a photo, a film.
class TexturePicture : public BasicPicture {
    COMPONENT(TexturePicture, BasicPicture); // Fields: texture, uv.

public:
    const Asset<Texture>& GetTexture() const { return mTexture; }
    void SetTexture(Asset<Texture> texture) { Change(mTexture, std::move(texture)); }
    /// The part that is shown, in fractions from the lower left.
    void SetUv(const Rect& uv) { Change(mUv, uv); }

protected:
    Source GetSource() const override;

private:
    Asset<Texture> mTexture;
    Rect mUv{{0, 0}, {1, 1}};
};

} // namespace engine
