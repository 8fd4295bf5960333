#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// The root of a template in content/templates/ui/help/: its children are the slides of a help page.
/// docs/add-a-help-page.md tells how they are written.
class HelpSlides : public Component {
    COMPONENT(HelpSlides, Component); // Fields: legend.

public:
    /// What the letter of a drawing stands for, from back to front. Nothing for a letter that is not explained.
    std::optional<std::vector<std::string>> SpritesOf(char letter) const;

private:
    void CheckTemplate(std::vector<std::string>& complaints) const override;

    std::vector<std::string> mLegend; ///< Entries like "I=block_blue+ice".
};

/// One picture of a help page: a few cells of a board, drawn with letters as in a level, under its own children.
class HelpSlide : public Component {
    COMPONENT(HelpSlide, Component); // Fields: rows, tap, beats.

public:
    /// Makes its pictures, and scales it to fill as much of that size as it may.
    void Draw(const HelpSlides& slides, Vec2 room);
    float Seconds() const;

private:
    friend class HelpSlides;

    Vec2 CellCount() const;
    Vec2 PositionOf(Vec2 cell) const;

    std::vector<std::string> mRows;
    Vec2 mTap{-1, -1}; ///< The column and row at which the hand points; below 0 there is no hand.
    int mBeats = 1;
};

} // namespace game
