#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// An obstacle that makes a move of its own after every few moves of the player; a move that hits it doesn't count.
/// Its shield is its health, and its look worsens with it. One move ahead it shows its omen, and its animator gets
/// "Ready".
class BossBlock : public ObstacleBlock {
    COMPONENT(BossBlock, ObstacleBlock);

public:
    /// The player's moves until it acts, if none of them hits it. At least 1.
    int MovesUntilAttack() const;
    /// The hits that beat it; 0 if none do.
    int HitsLeft() const { return TileData().collectCheck == 1 ? CurrentShield() + 1 : 0; }
    /// For its entrance, where it is seen elsewhere. The rules don't care.
    void ShowFigure(bool isShown) { mFigure->SetActive(isShown); }

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    int CalcExplodeDamage(Hit hit) override;
    bool PlayAnimation(BlockAnimType type, BlockAnchor direction = BlockAnchor::Left) override;
    int GetLayerSortingOrder() const override;

    // Its steps are looks only, and take no blow.
    bool IsFinalTransition() const override { return CurrentTransStep() >= TileData().transitionStep; }
    bool IsMovableTransition(int) const override { return false; }
    int MoveNextTransition(int step) override;
    int CheckNextTransition(int) const override { return 0; }
    int GetTransitionRemainStep() const override { return 0; }

protected:
    virtual void OnAttack() = 0;
    virtual void OnLayerWasLoaded() {}
    virtual void OnLevelWasRearranged(Mover mover);
    /// Shows or hides the omen, as `MovesUntilAttack` says.
    virtual void ShowOmen();

    /// Runs a move that takes time. Taps count meanwhile, so it may have to wait for the boss's move before it.
    void Act(Routine action);
    /// The player's next move won't count.
    void HoldAttack();
    bool HasAttackedInThisTurn() const;
    /// Puts the block that its row names in the target's place. A firm one takes the nearest cell, if it may.
    bool CreateCloneTile(Ref<Tile> target);
    bool IsCloneConcrete() const;
    /// Marks a piece that it has just made.
    void ShowCloneEffect(const Tile& clone) const;
    void SetAnimatorBool(std::string_view name, bool value) const;
    void SetAnimatorTrigger(std::string_view name) const;
    SceneObject& Omen() const { return *mOmen; }
    /// All that is seen of it.
    SceneObject& Figure() const { return *mFigure; }

    /// Whether the piece lies in the phase that is played, and no match, blast or ice has a claim on it.
    static bool IsUnclaimed(const Tile& tile);

    /// Beaten, it leaves the board by a way of its own.
    void DoDestroy(Exit exit, Scoring scoring) override;

private:
    Routine Perform(RoutineHandle former, Routine action);
    void ShowLook();

    Link<SceneObject> mFigure;
    Link<SpriteRenderer> mPicture;
    std::vector<Asset<Sprite>> mLooks; ///< By the numbers of its row's `transitionAnimStep`.
    Link<SceneObject> mOmen;
    int mCloneFx = 0;

    int mMaxShield = 0;
    bool mAttackHolding = false;
    int mAttackTurnCount = 0; ///< The board's `CurrentTurnCount` at its last move.
    int mCumulativeTurnCount = 0;
    RoutineHandle mAction;
};

} // namespace game
