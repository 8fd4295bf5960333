/*
 * Turns a sprite or a plain texture into the source that the base picture draws from; without one,
 * the source is empty.
 */
#include "engine/ui/Picture.h"

#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"

namespace engine {

DESCRIBE(Picture) {
    type.Field("sprite", &Picture::mSprite);
}

void Picture::SetSprite(std::string_view name) {
    SetSprite(name.empty() ? nullptr : Assets::Get().Load<Sprite>(name));
}

BasicPicture::Source Picture::SourceOf(const Sprite* sprite) {
    if (!sprite) return {};
    return {sprite->texture.get(), sprite->uv, sprite->InnerUv(), sprite->size, sprite->border};
}

DESCRIBE(TexturePicture) {
    type.Field("texture", &TexturePicture::mTexture);
    type.Field("uv", &TexturePicture::mUv);
}

BasicPicture::Source TexturePicture::GetSource() const {
    if (!mTexture) return {};
    // Heights are flipped, as the field counts from below: 0 to 0.25 becomes 1 to 0.75.
    const Rect uv{{mUv.min.x, 1 - mUv.min.y}, {mUv.max.x, 1 - mUv.max.y}};
    const Vec2 pixels{static_cast<float>(mTexture->Width()), static_cast<float>(mTexture->Height())};
    // The left half of a 200 by 100 texture gives a size of 100 by 100.
    return {mTexture.get(), uv, uv, pixels * mUv.Size()};
}

} // namespace engine
