/*
 * Lays out text and draws it, either through quads that are kept or straight to the painter.
 * `Layout` brings the stored layout up to date with text, format and box whenever it is asked.
 * `Draw` does so first, then settles the pixel size and lets the widget draw. `Fill` relies on
 * that order, since it reads the stored layout and look without refreshing them.
 */
#include "engine/ui/Label.h"

#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextFields.h"
#include "engine/text/Unicode.h"

namespace engine {

DESCRIBE(Label) {
    type.Field("text", &Label::mText);
    DescribeText(type, &Label::mFormat, &Label::mEffects);
}

void Label::SetText(std::string_view text) {
    if (mText == text) return;
    mText = text;
    OnRestyled();
}

TextFormat& Label::Format() {
    OnRestyled();
    return mFormat;
}

TextEffects& Label::Effects() {
    OnRestyled();
    return mEffects;
}

const TextLayout& Label::Layout() const {
    mFormat.box = GivenSize();
    mLayout.Update(mText, mFormat);
    return mLayout;
}

Vec2 Label::LayoutOrigin() const {
    // From the pivot to the middle of the box: a pivot fraction of 0,0 and a size of 400 by 100
    // give 200,50.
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

TextEffects Label::ShownEffects() const {
    TextEffects shown = mEffects;
    if (mOutlineCover.a > 0 && shown.outlineColor.a > 0) shown.outlineColor = mOutlineCover;
    return shown;
}

void Label::Draw(Painter& painter) {
    const TextLayout& layout = Layout();
    const float perPixel = painter.View().Size().y / Screen::Get().Size().y;
    // The exchange comes first, so that the new scale is stored even when the layout has changed.
    // The old pixel size stays only if both are the same as before.
    const bool rests =
        std::exchange(mViewHeightPerPixel, perPixel) == perPixel && layout.Revision() == mLook.layoutRevision;
    const int pixelSize = rests ? mLook.pixelSize : TextMesh::PixelSizeIn(painter, layout, Object().ToWorld());
    Change(mLook, {layout.Revision(), pixelSize, mEffects});
    Widget::Draw(painter);
    if (!mDrawsDirectly) return;
    const Transform toWorld = Object().ToWorld() * Transform{.origin = LayoutOrigin()};
    mMesh.Draw(painter, layout,
               {toWorld, GetColor().WithAlpha(FinalAlpha()), ShownEffects(), GetMaterial(), mLetterLimit});
}

const Texture* Label::Fill(std::vector<Vertex>& quads, Color color) {
    constexpr size_t kMostKeptGlyphs = 1000;
    const TextPaint paint{{.origin = LayoutOrigin()}, color, ShownEffects(), GetMaterial(), mLetterLimit};
    // 1000 glyphs are still kept, 1001 are drawn directly.
    const bool tooLong = mLayout.Glyphs().size() > kMostKeptGlyphs;
    const Texture* sheet = tooLong ? nullptr : mMesh.Append(quads, mLayout, paint, mLook.pixelSize);
    // Quads without a sheet call for direct drawing, so this must be decided before they are
    // cleared below.
    mDrawsDirectly = tooLong || (!sheet && !quads.empty());
    if (!sheet) quads.clear();
    return sheet;
}

void Label::OnMoved() {
    Widget::OnMoved();
    // No positive scale equals 0, so the next `Draw` chooses the pixel size again.
    mViewHeightPerPixel = 0;
}

void Label::OnDeactivated() {
    Widget::OnDeactivated();
    mMesh.Release();
    mViewHeightPerPixel = 0;
}

} // namespace engine
