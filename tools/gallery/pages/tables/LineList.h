#pragma once

#include "game/ui/list/UIListView.h"

namespace gallery {

/// A list of lines, each a name and a remark.
class LineList : public game::UIListView {
    COMPONENT(LineList, UIListView);

public:
    struct Line {
        std::string name;
        std::string remark;
        std::string sprite;
        /// A line without one is plain text.
        std::function<void()> click;
    };

    /// Scrolls only if the lit line is out of sight; without one, to the top.
    void Show(std::vector<Line> lines, std::optional<size_t> lit = std::nullopt);

private:
    void OnCreated() override;
    bool IsInSight(int index) const;

    std::vector<Line> mLines;
    std::optional<size_t> mLit;
};

} // namespace gallery
