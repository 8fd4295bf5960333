#pragma once

#include "engine/render/Renderer.h"
#include "game/frame/Game.h"

namespace engine {
class TextRenderer;
}

namespace game {

/// Stands beside a `TextRenderer`, and keeps its words over the block on which they are written.
class ExtendTextRenderer : public Component {
    COMPONENT(ExtendTextRenderer, Component);

public:
    /// The others do nothing before this.
    void InitText(std::string_view text);
    void SetText(std::string_view text);

    // These count only while its object is active.

    /// It takes the block's order, and goes above all of that block's parts.
    void SetSortingOrder(int blockOrder);
    void SetSortingLayer(SortingLayer layer);

private:
    Link<TextRenderer> mTextMesh;
};

} // namespace game
