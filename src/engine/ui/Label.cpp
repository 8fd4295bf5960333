#include "engine/ui/Label.h"

#include "engine/scene/SceneObject.h"
#include "engine/text/TextFields.h"
#include "engine/text/Unicode.h"

namespace engine {

DESCRIBE(Label) {
    type.Field("text", &Label::mText);
    DescribeText(type, &Label::mFormat, &Label::mEffects);
}

const TextLayout& Label::Layout() const {
    mFormat.box = GivenSize();
    mLayout.Update(mText, mFormat);
    return mLayout;
}

Vec2 Label::LayoutOrigin() const {
    return GivenSize() * (Vec2{0.5f, 0.5f} - PivotFraction());
}

Rect Label::ShownBounds() const {
    const Rect& letters = Layout().Bounds();
    return {letters.min + LayoutOrigin(), letters.max + LayoutOrigin()};
}

Rect Label::Area() const {
    Rect area = Rect::Around(LayoutOrigin(), GivenSize());
    const bool free = mFormat.overflow == TextOverflow::Free;
    const auto follow = [&](float Vec2::* axis) {
        const Rect letters = ShownBounds();
        area.min.*axis = letters.min.*axis;
        area.max.*axis = letters.max.*axis;
    };
    if (GivenSize().x <= 0 || free) follow(&Vec2::x);
    if (GivenSize().y <= 0 || free || mFormat.overflow == TextOverflow::GrowHeight) follow(&Vec2::y);
    return area;
}

std::string_view Label::ShownText() const {
    return FinalAlpha() > 0 ? FirstLetters(Layout().PlainText(), mLetterLimit) : "";
}

void Label::Draw(Painter& painter) {
    const TextLayout& layout = Layout();
    Change(mLook, {layout.Revision(), TextMesh::PixelSizeIn(painter, layout, Object().ToWorld()), mEffects});
    Widget::Draw(painter);
    if (!mDrawsDirectly) return;
    const Transform toWorld = Object().ToWorld() * Transform{.origin = LayoutOrigin()};
    mMesh.Draw(painter, layout, {toWorld, GetColor().WithAlpha(FinalAlpha()), mEffects, GetMaterial(), mLetterLimit});
}

const Texture* Label::Fill(std::vector<Vertex>& quads, Color color) {
    constexpr size_t kMostKeptGlyphs = 1000;
    const TextPaint paint{{.origin = LayoutOrigin()}, color, mEffects, GetMaterial(), mLetterLimit};
    const bool tooLong = mLayout.Glyphs().size() > kMostKeptGlyphs;
    const Texture* sheet = tooLong ? nullptr : mMesh.Append(quads, mLayout, paint, mLook.pixelSize);
    mDrawsDirectly = tooLong || (!sheet && !quads.empty());
    if (!sheet) quads.clear();
    return sheet;
}

void Label::OnDeactivated() {
    Widget::OnDeactivated();
    mMesh.Release();
}

} // namespace engine
