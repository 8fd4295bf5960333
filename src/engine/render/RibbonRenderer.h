#pragma once

#include "engine/render/MeshRenderer.h"

#include <vector>

namespace engine {

struct Sprite;

/// How a ribbon lies on its line: it turns with the line and has it in its middle; it hangs down from it like a
/// curtain; it is a row of upright copies, each with its pivot on the line; or it fills what the line goes around,
/// all of which must be in sight of its middle.
NAMED_ENUM(RibbonStyle, Along, Hanging, Row, Inside);

/// Repeats a sprite along a smooth line; without one it is plain. The shapes of a large picture cost no pixels this
/// way, and stay sharp however near one looks. It is laid out once, when its object is first active.
class RibbonRenderer : public MeshRenderer {
    COMPONENT(RibbonRenderer, MeshRenderer); // Fields: sprite, line, arc, style, width, step, colorAlong.

public:
    void CheckTemplate(std::vector<std::string>& complaints) const override;

protected:
    void OnCreated() override;

private:
    /// The line at even distances.
    struct Way {
        std::vector<Vec2> places;
        size_t steps; ///< From place to place, in each repetition.
    };

    std::vector<Vec2> SmoothLine() const;
    Way Walk() const;
    void LayStrip(const Way& way);
    void LayRow(const Way& way);
    void LayInside(const Way& way);
    Pixel ColorAt(float fraction) const;
    Rect Uv() const;

    Asset<Sprite> mSprite;
    std::vector<Vec2> mLine; ///< It goes smoothly through these points.
    Vec2 mArc;               ///< Or, without any: the lower half of an ellipse with these radii, from left to right.
    RibbonStyle mStyle = RibbonStyle::Along;
    float mWidth = 0; ///< Across the line; 0 for the sprite's height.
    float mStep = 0;  ///< The length of a repetition, stretched a little so that the last one ends with the line; 0 for
                      ///< the sprite's width.
    std::vector<Color> mColorAlong; ///< Evenly spaced from its beginning to its end. The renderer's colour tints them.
};

} // namespace engine
