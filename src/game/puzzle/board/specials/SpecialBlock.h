#pragma once

#include "game/puzzle/board/tiles/Tile.h"

namespace game {

/// The prize of a large group. It has no colour, counts for no goal, and goes off over time: it gets ready, locks what
/// it will take and waits, while the board follows the chain. Then all specials of the chain explode together.
class SpecialBlock : public Tile {
    COMPONENT(SpecialBlock, Tile);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override;

    /// Answers the uncovered pieces in its own cell, and what its kind adds.
    TileList Explode(Cause cause) final;
    Routine Explode(Cause cause, TileList* reached) override = 0;
    bool IsExplodeRoutine() const override { return true; }
    /// What it would take if it went off alone now, itself perhaps among them.
    virtual TileList Foresee() const = 0;
    void ExplodeOverlapTiles(TileList& reached) override;
    void ExplodeUnlocked() override;
    void UpdateGameState() override {}

    void OnSuggestSimbol(const RowRef<BlockMatchData>& matchData) override { mSpecialSuggest = matchData != nullptr; }
    void PlaySpawn(Fx fx) override;
    void PlayExplosion() override;
    void ShowExplosionFx() override;
    void RemoveEffects() override;

protected:
    /// Adds all that its kind takes, and itself.
    virtual void AddBlast(TileList& reached) = 0;
    /// What `AddBlast` listed won't be hit after all, so it must not be seen to pop.
    void ForgetBlast() { mBlast.clear(); }

    void PlayExplosionReady();
    void PlayExplosionDelay();
    /// Keeps those that are still there from other explosions, and adds them to `reached`.
    static void Lock(const TileList& tiles, TileList& reached);

private:
    void DoDestroy(Exit exit, Scoring scoring) override;
    void BeforeDraw() override;
    void StartRipple() const;

    Link<SceneObject> mIdleEffect;
    Link<SceneObject> mSuggestEffect;
    /// For a distance in cells, the seconds after which its explosion's effect gets there.
    Curve mRipple = Curve::Constant(0);

    Ref<SceneObject> mExplosionDelayEffect;
    TileList mBlast; ///< What `Explode` answered last.
    bool mSpecialSuggest = false;
    bool mIsLit = false;
};

} // namespace game
