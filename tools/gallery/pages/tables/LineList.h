#pragma once

#include "engine/core/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Prefab;
class SpriteRenderer;
} // namespace engine

namespace gallery {

class ListLine;

/// Lines of a name and a remark, which scroll by dragging or by the wheel. Its origin is the first line's middle.
class LineList : public engine::Component {
    COMPONENT(LineList, Component);

public:
    struct Line {
        std::string name;
        std::string remark;
        std::string sprite;
        /// A line without one is plain text.
        std::function<void()> click;
    };

    /// Scrolls no further than it must to show the lit line; without one, to the top.
    void Show(std::vector<Line> lines, std::optional<size_t> lit = std::nullopt);
    void ScrollBy(float lines);
    void Click(const ListLine& line) const;

    static constexpr float kLineHeight = 58;

private:
    void OnCreated() override;
    void Refresh();
    size_t First() const { return static_cast<size_t>(std::lround(mScroll)); }

    engine::Asset<engine::Prefab> mLineTemplate;
    int mShownCount = 1;
    engine::Link<engine::SpriteRenderer> mThumb;

    std::vector<engine::Link<ListLine>> mShown;
    std::vector<Line> mLines;
    std::optional<size_t> mLit;
    float mScroll = 0; ///< In lines.
};

} // namespace gallery
