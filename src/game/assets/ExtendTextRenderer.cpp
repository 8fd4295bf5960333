/*
 * Passes text, order and layer on to the text renderer that InitText looks up beside it.
 */
#include "game/assets/ExtendTextRenderer.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextRenderer.h"

namespace game {

DESCRIBE(ExtendTextRenderer) {}

void ExtendTextRenderer::InitText(std::string_view text) {
    mTextMesh = Object().Find<TextRenderer>();
    SetText(text);
}

void ExtendTextRenderer::SetText(std::string_view text) {
    if (mTextMesh) mTextMesh->SetText(text);
}

void ExtendTextRenderer::SetSortingOrder(int blockOrder) {
    // A block of order 100 gets its words at 119. A call while the object is inactive is dropped,
    // not kept for its next activation.
    constexpr int kAboveItsParts = 19;
    if (mTextMesh && Object().IsActive()) mTextMesh->SetOrder(blockOrder + kAboveItsParts);
}

void ExtendTextRenderer::SetSortingLayer(SortingLayer layer) {
    if (mTextMesh && Object().IsActive()) mTextMesh->SetSortingLayer(layer);
}

} // namespace game
