#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Color.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"

namespace engine {

class Font;

NAMED_ENUM(FontRole, Title, Description, Number);

NAMED_ENUM(TextAlign, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);

/// What a text does that is too much for its box. `Shrink` wraps and makes the letters smaller until all fits;
/// `Clamp` wraps and leaves out the lines that don't; `GrowHeight` only wraps; `Free` does nothing.
NAMED_ENUM(TextOverflow, Shrink, Clamp, GrowHeight, Free);

/// All that decides where the letters of a text stand. Lengths are in the units of its object.
struct TextFormat {
    float size = 40;
    FontRole role = FontRole::Title;
    Asset<Font> font; ///< Asked before the fonts of the role.
    TextAlign align = TextAlign::Center;
    /// Lies around the origin. A side of 0 sets no limit, and the text is aligned to the origin that way.
    Vec2 box;
    TextOverflow overflow = TextOverflow::Shrink;
    Vec2 spacing;        ///< Added between letters and between lines.
    int maxLines = 0;    ///< 0 is no limit.
    bool markup = false; ///< "[rrggbb]" begins a colour and "[-]" ends it. Never for what players have typed.

    bool operator==(const TextFormat&) const = default;
};

/// What lies under the letters. Each shows once it has a colour.
struct TextEffects {
    float outline = 0.16f; ///< The width of a round pen along the letters' edges, as a fraction of the size, up to 0.5.
    Color outlineColor = kTransparent;
    Vec2 shadow{2, -4};
    Color shadowColor = kTransparent;

    bool operator==(const TextEffects&) const = default;
};

} // namespace engine
