#pragma once

#include "engine/text/ShowsText.h"
#include "engine/text/TextLayout.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/Widget.h"

namespace engine {

/// Words in a window: `<Label text="Play" fontSize="72" size="400,100" outlineColor="#1c6b4b"/>`
/// Its size is the text's box. Where a side is 0, the text has no limit and is aligned to the origin.
class Label : public Widget, public ShowsText {
    COMPONENT(Label, Widget); // Fields: text, fontSize, and the other members of `TextFormat` and `TextEffects`.

public:
    const std::string& Text() const { return mText; }
    void SetText(std::string_view text);

    /// For reading or changing: ask anew for each change, and don't keep the answer.
    /// The format's box is always the widget's size.
    TextFormat& Format();
    TextEffects& Effects();
    /// Its outline, if it has one, shows in this colour for now; a transparent one uncovers it. No clone inherits that.
    void CoverOutline(Color color) { Change(mOutlineCover, color); }
    TextEffects ShownEffects() const;
    /// Only the first so many letters are drawn, each in its final place.
    void SetLetterLimit(size_t count) { Change(mLetterLimit, count); }

    /// Always up to date, also while inactive or without a screen. It lies around `LayoutOrigin`.
    const TextLayout& Layout() const;
    Vec2 LayoutOrigin() const;
    /// The size of the letters alone, without the box.
    Vec2 PrintedSize() const { return Layout().Bounds().Size(); }

    /// The box, but as far as the letters go on each side on which they have no limit.
    Rect Area() const override;
    void Draw(Painter& painter) override;

    std::string_view ShownText() const override;
    Rect ShownBounds() const override;
    uint64_t ShownSortKey() const override { return SortKey(); }

protected:
    const Texture* Fill(std::vector<Vertex>& quads, Color color) override;
    void OnDeactivated() override;
    void OnMoved() override;

private:
    /// What its quads were made for.
    struct Look {
        uint32_t layoutRevision = 0;
        int pixelSize = 0;
        TextEffects effects;

        bool operator==(const Look&) const = default;
    };

    std::string mText;
    mutable TextFormat mFormat;
    TextEffects mEffects;
    Color mOutlineCover = kTransparent;
    size_t mLetterLimit = kAllLetters;

    mutable TextLayout mLayout;
    TextMesh mMesh;
    Look mLook;
    float mViewHeightPerPixel = 0; ///< For which `mLook.pixelSize` was chosen; 0 once it has moved.
    bool mDrawsDirectly = false;   ///< Its quads are too many to keep, or lie on several sheets.
};

} // namespace engine
