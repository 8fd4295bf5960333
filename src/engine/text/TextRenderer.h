#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/ShowsText.h"
#include "engine/text/TextLayout.h"
#include "engine/text/TextMesh.h"

namespace engine {

/// Words in the scene: `<TextRenderer text="Play" size="72" outlineColor="#1c6b4b" box="400,100"/>`
class TextRenderer : public Renderer, public ShowsText {
    COMPONENT(TextRenderer, Renderer); // Fields: text, and the members of `TextFormat` and `TextEffects`.

public:
    const std::string& Text() const { return mText; }
    void SetText(std::string_view text) { mText = text; }

    /// What is changed in these counts at once.
    TextFormat& Format() { return mFormat; }
    TextEffects& Effects() { return mEffects; }
    /// Only the first so many letters are drawn, each in its final place.
    void SetLetterLimit(size_t count) { mLetterLimit = count; }

    /// Always up to date, also while inactive or without a screen.
    const TextLayout& Layout() const;
    Vec2 MeasuredSize() const { return Layout().Bounds().Size(); }

    Rect LocalBounds() const override { return TextMesh::Reach(Layout(), mEffects); }
    void Draw(Painter& painter) override;

    std::string_view ShownText() const override;
    Rect ShownBounds() const override { return Layout().Bounds(); }
    uint64_t ShownSortKey() const override { return SortKey(); }

protected:
    void OnDeactivated() override;

private:
    std::string mText;
    TextFormat mFormat;
    TextEffects mEffects;
    size_t mLetterLimit = kAllLetters;
    mutable TextLayout mLayout;
    TextMesh mMesh;
};

} // namespace engine
