/*
 * Joins a text and its format with the layout and mesh that show them. Drawing and measuring go
 * through Layout, which first brings the layout up to date.
 */
#include "engine/text/TextRenderer.h"

#include "engine/scene/SceneObject.h"
#include "engine/text/TextFields.h"
#include "engine/text/Unicode.h"

namespace engine {

DESCRIBE(TextRenderer) {
    type.Field("text", &TextRenderer::mText);
    DescribeText(type, &TextRenderer::mFormat, &TextRenderer::mEffects);
}

const TextLayout& TextRenderer::Layout() const {
    mLayout.Update(mText, mFormat);
    return mLayout;
}

void TextRenderer::Draw(Painter& painter) {
    mMesh.Draw(painter, Layout(), {Object().ToWorld(), GetColor(), mEffects, GetMaterial(), mLetterLimit});
}

// The view points into the layout's own text, so a later update may end it.
std::string_view TextRenderer::ShownText() const {
    return GetColor().a > 0 ? FirstLetters(Layout().PlainText(), mLetterLimit) : "";
}

void TextRenderer::OnDeactivated() {
    Renderer::OnDeactivated();
    mMesh.Release();
}

} // namespace engine
