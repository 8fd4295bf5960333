/*
 * Rounds the natural size of pictures up to even and shrinks their quads to leave the added strip
 * empty. Two kinds build on this and differ in where their pivot, area and border come from. Size
 * and quads both start from `GetSource`, so an override of it affects both.
 */
#include "game/ui/spare/UISpritePivot.h"

#include "engine/core/Assets.h"
#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"

namespace game {
namespace {

// Rounds to a whole number first, so that 32.4 gives 32 and not 34, while 33 gives 34.
Vec2 RoundedUpToEven(Vec2 size) {
    const auto even = [](float length) { return 2 * std::ceil(std::nearbyint(length) / 2); };
    return {even(size.x), even(size.y)};
}

} // namespace

DESCRIBE(EvenPicture) {}

Vec2 EvenPicture::NaturalSize() const {
    return RoundedUpToEven(GetSource().size);
}

const Texture* EvenPicture::Fill(std::vector<Vertex>& quads, Color color) {
    const Texture* texture = Picture::Fill(quads, color);
    const Source source = GetSource();
    if (!texture || GetFill() == SpriteFill::Tiled || source.border != Vec4{}) return texture;

    const Vec2 strip = NaturalSize() - Vec2{std::nearbyint(source.size.x), std::nearbyint(source.size.y)};
    const Vec2 share = Vec2{1, 1} - strip / source.size;
    const Rect area = DrawingArea();
    const bool flipsX = GetFlip() == Flip::Horizontal || GetFlip() == Flip::Both;
    const bool flipsY = GetFlip() == Flip::Vertical || GetFlip() == Flip::Both;
    // The corner that stays put. A flipped picture shrinks toward the opposite side, so the strip
    // turns over with it.
    const Vec2 fixedCorner{flipsX ? area.max.x : area.min.x, flipsY ? area.max.y : area.min.y};
    for (Vertex& vertex : quads) vertex.position = fixedCorner + (vertex.position - fixedCorner) * share;
    return texture;
}

DESCRIBE(UISpritePivot) {
    FIELD(mPivotCustom);
    FIELD(mAtlas);
}

void UISpritePivot::OnCreated() {
    if (GetSprite() || mAtlas.empty()) return;
    const std::vector<std::string> names = Sprite::NamesIn(Assets::Get(), mAtlas);
    if (!names.empty()) SetSprite(names.front());
}

Rect UISpritePivot::Area() const {
    const Vec4 border = GetFill() == SpriteFill::Tiled ? Vec4{} : GetSource().border;
    // Borders of 10 and 11 need 21, so the least width is 22, and a given width of 16 grows to
    // that. With a pivot of 0.25 the area then runs from -5.5 to 16.5. Tiling ignores the border,
    // so it sets no least size.
    const Vec2 least = RoundedUpToEven({border.x + border.z, border.y + border.w});
    const Vec2 given = Picture::Area().Size();
    const Vec2 size{std::max(given.x, least.x), std::max(given.y, least.y)};
    return {-size * mPivotCustom, size - size * mPivotCustom};
}

DESCRIBE(UI2DSpritePivot) {
    FIELD(mPixelSize);
    FIELD(mBorder);
    FIELD(nextSprite);
}

Vec2 UI2DSpritePivot::PivotFraction() const {
    return GetSprite() ? GetSprite()->pivot : Picture::PivotFraction();
}

Rect UI2DSpritePivot::Area() const {
    const Rect area = Picture::Area();
    return {area.min * mPixelSize, area.max * mPixelSize};
}

void UI2DSpritePivot::Update() {
    if (nextSprite) SetSprite(std::exchange(nextSprite, nullptr));
}

BasicPicture::Source UI2DSpritePivot::GetSource() const {
    if (!GetSprite()) return {};
    // The border goes on a copy, so the sprite itself stays as it is.
    Sprite bordered = *GetSprite();
    bordered.border = mBorder;
    Source source = SourceOf(&bordered);
    source.border = {mBorder.x * mPixelSize, mBorder.y * mPixelSize, mBorder.z * mPixelSize, mBorder.w * mPixelSize};
    return source;
}

} // namespace game
