#pragma once

#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// The first of the two that is of this kind.
template <class Kind> Kind* EitherAs(Tile& a, Tile& b) {
    auto* found = dynamic_cast<Kind*>(&a);
    return found ? found : dynamic_cast<Kind*>(&b);
}

/// Two pieces that a tap joins: the partner slides onto the tapped one, and they resolve together.
/// The table of mix hints says which pieces do that, and `ComboDetector` finds them.
class Combo {
public:
    Combo(Tile& tapped, Tile& partner);
    virtual ~Combo() = default;

    Ref<Tile> TileA() const { return mTileA; }
    Ref<Tile> TileB() const { return mTileB; }

    virtual bool IsSwapping() const { return false; }
    /// Called when the slide begins. It changes nothing on the board.
    virtual void Swapping() {}
    /// Roughly the pieces that the combination would take.
    virtual TileList Foresee() const;
    /// Called when the slide is over. Whatever has become of the two pieces, this leads to the end of the turn.
    void Resolve(PuzzleBoard& board);

protected:
    /// Called only if both pieces are still there.
    virtual void DoResolve(PuzzleBoard& board) = 0;

    Ref<Tile> mTileA; ///< The piece that was tapped.
    Ref<Tile> mTileB;
};

/// The rainbow takes the block's colour.
class RainbowBombWithColorCombo final : public Combo {
public:
    using Combo::Combo;
    static bool IsMatching(Tile& a, Tile& b);

private:
    void DoResolve(PuzzleBoard& board) override;
};

/// The rainbow makes more of that line or bomb, and all go off.
class RainbowBombWithSpecialBombCombo final : public Combo {
public:
    using Combo::Combo;
    static bool IsMatching(Tile& a, Tile& b);

private:
    void DoResolve(PuzzleBoard& board) override;
};

/// Two specials become the block whose recipe they meet. Without one, both go off.
class SpecialBombCrossMatchCombo final : public Combo {
public:
    using Combo::Combo;
    static bool IsMatching(Tile& a, Tile& b);
    void Swapping() override;
    TileList Foresee() const override;

private:
    void DoResolve(PuzzleBoard& board) override;

    int mMatchBlock = 0;
};

} // namespace game
