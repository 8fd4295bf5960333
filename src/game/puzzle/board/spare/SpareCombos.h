#pragma once

// Pairs that no tap makes: `ComboDetector` doesn't ask for them.

#include "game/puzzle/board/specials/Combo.h"

namespace game {

/// The rainbow goes off as if alone.
class RainbowBombWithObstacleCombo final : public Combo {
public:
    using Combo::Combo;
    static bool IsMatching(Tile& a, Tile& b);
    bool IsSwapping() const override { return true; }

private:
    void DoResolve(PuzzleBoard& board) override;
};

/// The selected group merges, and then the bomb goes off.
class SpecialBombWithColorCombo final : public Combo {
public:
    using Combo::Combo;
    static bool IsMatching(Tile& a, Tile& b);
    bool IsSwapping() const override { return true; }

private:
    void DoResolve(PuzzleBoard& board) override;
};

/// The bomb goes off.
class SpecialBombWithObstacleCombo final : public Combo {
public:
    using Combo::Combo;
    static bool IsMatching(Tile& a, Tile& b);
    bool IsSwapping() const override { return true; }

private:
    void DoResolve(PuzzleBoard& board) override;
};

} // namespace game
