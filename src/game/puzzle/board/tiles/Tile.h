#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/tiles/LandingSense.h"
#include "game/tables/RowRef.h"
#include "game/tables/rows/BlockRows.h"

namespace engine {
class Animator;
class Renderer;
enum class SortingLayer;
class SpriteRenderer;
} // namespace engine

namespace game {

class TileTextRenderer;

/// Bit flags.
enum class TileFlags : uint32_t {
    Spawned = 1,      ///< It is in play.
    DropSpawning = 2, ///< It came from a spawner in the last two seconds.
    Destructable = 4,
    Exploding = 8,          ///< It is on its way into a merge, and no longer available.
    ExplodeLocked = 16,     ///< A pending explosion has reserved it.
    ExplodePlayEffect = 32, ///< Its explosion has been shown.
    Matching = 64,          ///< A tapped group has claimed it.
    GroupMember = 128,      ///< It still keeps its multi-cell group from breaking.
    Visible = 256,
    Freezen = 512,     ///< It stands still and has no collider: something encases it.
    Collecting = 1024, ///< It has been sent to its goal.
};

NAMED_ENUM(BlockAnimType, Idle, DropSpawn, DropFalling, Spawn, Pressed, Unpressed, Falling, Landing, SuggestedMatch,
           Reset, Kill, Nudge, Blast, Damage, Attack, AttackEnd, Locked, Climing, Failed, ExplosionReady, Explosion,
           Goal, SpecialMatch);

/// What a piece is told when it comes into play.
struct TileBirth {
    int blockID = 0;
    Cell cell;
    Vec2 position; ///< In the world; of its top left cell.
    int group = 0;
    int shield = 0;
    TileLayer layer = TileLayer::Center;
};

/// Any piece on the board. A kind overrides what it does differently; each default is that of a plain, harmless piece.
/// Its template has its pictures on children of the object, so that squashing them never touches the physics.
/// Objects are pooled and live many lives: keep a `Ref`, which holds for one.
class Tile : public Component {
    COMPONENT(Tile, Component);

public:
    // Life: Tile.cpp

    /// The grid calls this to bring the piece into play. The block's row must exist.
    virtual void Create(PuzzleBoard& board, const TileBirth& birth);
    /// Takes the piece off the board. Nothing happens if it has gone, or is just going.
    void Destroy(Exit exit, Scoring scoring);
    /// Takes the piece off without event, score or flight, for clearing the board.
    void Reset();
    bool IsDestroyed() const { return !HasFlag(TileFlags::Spawned) || !IsRunning(); }
    virtual bool IsAvailable() const { return !IsDestroyed() && !HasFlag(TileFlags::Exploding); }
    /// The phase with this number is over.
    virtual void OnEndPhase(int /*phaseNum*/) {}
    /// The player goes on after running out of moves.
    virtual void OnContinueGame() {}

    // What the piece is

    PuzzleBoard& Board() const;
    const BlockData& TileData() const { return *mData; }
    int BlockID() const { return mData->index; }
    int BaseID() const { return mData->baseID; }
    int RefID() const { return mData->refID; }
    /// Pieces that break as one share this number; 0 for none.
    int GroupID() const { return mGroupID; }
    int CurrentShield() const { return mShield; }
    TileLayer LayerType() const { return mLayer; }
    BlockType GetBlockType() const { return mData->type; }
    BlockSubType GetBlockSubType() const { return mData->sub; }
    int GetScore() const { return mData->score; }
    bool IsGroupTile() const { return mGroupID != 0; }
    bool IsCenterLayer() const { return mLayer == TileLayer::Center; }
    bool IsMatchCheck() const { return mData->matchCheck == 1; }
    bool IsProliferationCheck() const { return mData->proliferationCheck == 1; }
    bool IsGenExplode() const { return mData->genExplodeCheck == 1; }
    bool IsSelectExplode() const { return mData->selectExplodeCheck == 1; }
    bool IsGeneralExplode() const { return mData->specialExplodeCheck == 1; }
    virtual bool IsSkillExplode() const { return mData->skillExplodeCheck == 1; }
    virtual bool IsPartition() const { return false; }

    bool HasFlag(TileFlags flag) const { return (mFlags & static_cast<uint32_t>(flag)) != 0; }
    void AddFlag(TileFlags flag) { mFlags |= static_cast<uint32_t>(flag); }
    void RemoveFlag(TileFlags flag) { mFlags &= ~static_cast<uint32_t>(flag); }

    // Where the piece is: Tile.Place.cpp

    /// The cell in which the piece was put. A block that floats has long left that cell.
    Cell GetCell() const { return mCell; }
    void SetCoordinate(Cell cell);
    bool EqualCoord(Cell cell) const { return mCell == cell; }
    /// Whether a firm piece takes up that cell: by its row's size, with `GetCell` at its top left.
    virtual bool Covers(Cell cell) const;
    /// Whether it may cover more than its own cell. The grid asks once, when it has made the piece.
    virtual bool IsLarge() const;
    /// The steps along rows and columns from `GetCell` to that cell.
    int Distance(Cell cell) const { return std::abs(mCell.x - cell.x) + std::abs(mCell.y - cell.y); }
    /// The way in world units from where the piece is now.
    float Distance(Vec2 position) const { return (position - GetPosition()).Length(); }
    int GetCoord() const;
    Vec2 GetPosition() const;
    enum class Coord { Keep, Update };
    virtual void SetPosition(Vec2 position, Coord coord);
    virtual void SetDirection(BlockAnchor) {}
    /// The phase in which the piece lies now; 0 outside all phases.
    int GetPhaseNum() const;
    bool EqualPhaseNum(int phaseNum) const { return GetPhaseNum() == phaseNum; }
    bool IsInCurrentPhase() const;

    virtual bool IsMoveable() const;
    virtual bool IsMatchable() const;
    /// Whether the piece neither moves nor breaks.
    virtual bool IsHoleLike() const { return !HasFlag(TileFlags::Destructable) && mData->moveCheck != 1; }
    /// Whether it allows a fixed block to be made in that cell.
    virtual bool IsApproveConcrete(Cell) const { return true; }

    enum class Cover { Lowest, Highest };
    virtual bool IsExistUpperTile() const { return GetExistUpperTile() != nullptr; }
    /// The lowest piece over the place where it lies now.
    Tile* GetExistUpperTile() const;
    /// The lowest or highest piece over its `GetCell`.
    virtual Tile* GetExistUpperTile(Cover which) const;
    /// What a booster hits that is aimed at it: itself, or else what encases it.
    virtual Tile* GetExistUpperTileForBooster(Cover which);

    // Physics and moves: Tile.Motion.cpp

    /// Only a piece that floats has a body.
    Body* RigBody() const;
    /// While not simulated, the piece hangs in mid-air, and keeps its speed for later.
    virtual void SetEnableSimulated(bool simulate);
    /// A held piece is as firm as a wall.
    virtual void SetHoldSimulate(bool hold);
    virtual void SetEnableCollider(bool enable);
    void SetFreezen(bool isFreeze);
    /// Whether rising blocks must go round its cell.
    virtual bool IsInTheWay() const;
    virtual bool IsMoving() const;
    /// Call this in each fixed step. A piece that came fast and was stopped squashes, and answers true.
    bool FeelLanding();
    void OnFallLanding() { PlayAnimation(BlockAnimType::Landing, mMoveDirection); }

    /// A piece that floats gets a shove, and is led to the target's column for that long; any other travels there.
    void Push(Vec2 target, float seconds);
    Tween DOMove(Vec2 target, float seconds);
    /// Stops the moves so far, and begins a new row of them. The board is not still while it plays.
    Sequence ResetMoveSequence(Completion completion = Completion::Skip);
    void KillMoveSequence(Completion completion = Completion::Skip);
    bool IsRearranging() const { return mMoveSequence.IsActive() && IsAvailable() && IsMoveable(); }
    /// Its pictures set off so far from it, in the world, and travel home. Its collider stays where it is.
    Tween GlideHome(Vec2 offset, float seconds);
    void SetMoveDirection(BlockAnchor direction) { mMoveDirection = direction; }
    /// Where it lay before a merge drew it away; otherwise where it is.
    Vec2 MatchedPosition() const { return mMatchedPosition.value_or(GetPosition()); }
    void NoteMatchedPosition() { mMatchedPosition = GetPosition(); }

    // Hits: Tile.Damage.cpp. A blow uses up the shield, then the steps; what is left of it breaks the piece.

    /// The pieces that its explosion reaches, with itself among them if it is to be hit. Overrides call this first.
    virtual TileList Explode(Cause cause);
    /// The explosion of kinds that `IsExplodeRoutine`. It fills `reached` while it plays.
    virtual Routine Explode(Cause cause, TileList* reached);
    virtual bool IsExplodeRoutine() const { return false; }
    virtual void ExplodeNearTiles(TileList& reached);
    virtual void ExplodeMatchTiles(BlockColor, TileList& /*reached*/) {}
    virtual void ExplodeOverlapTiles(TileList& /*reached*/) {}
    /// Whether a pop of that colour beside it hits it.
    virtual bool IsNearExplode(BlockColor color) const;
    /// A block of that colour pops beside it, whether that hits it or not.
    virtual void OnNearMatch(BlockColor) {}
    /// Whether a pop of that colour over or under the piece hits it.
    bool IsOverlapExplode(BlockColor color) const;
    bool IsTurnExploded() const;

    /// Takes the blow, and answers whether the piece breaks.
    virtual bool ExplodeDamage(Hit hit) { return CalcExplodeDamage(hit) > 0; }
    /// Takes the blow, and answers what is left of it.
    virtual int CalcExplodeDamage(Hit hit);
    /// What would be left of such a blow. Nothing changes.
    int CheckExplodeDamage(int hitCount) const;
    /// The blows that it can still take without breaking.
    virtual int GetHitCount() const { return mShield + GetTransitionRemainStep(); }
    virtual void OnDamage(BlockAnchor direction);
    /// The piece on that layer of its cell has been hit.
    virtual void OnNotifyExplodeLayerTile(TileLayer) {}
    /// The obstacle that lay over it has exploded.
    virtual void OnUncovered() {}

    virtual bool IsFinalTransition() const { return true; }
    virtual bool IsMovableTransition(int /*step*/) const { return false; }
    /// Goes on by so many steps as far as it can, and answers how many that were.
    virtual int MoveNextTransition(int /*step*/) { return 0; }
    virtual int CheckNextTransition(int /*step*/) const { return 0; }
    virtual int GetTransitionRemainStep() const { return 0; }

    virtual void ExplodeLocked();
    virtual void ExplodeUnlocked();
    /// Instead of breaking, a member of a group lets go of it.
    void RemoveGroup();
    virtual void ResetGroupID() {}
    /// False for members that the grid must not wait for, such as the cars of a train.
    virtual bool IsListedInGroup() const { return true; }

    virtual void UpdateGameState();
    /// Lets it fly to its goal, once.
    void ShowCollectFX();
    /// Notes a skill effect for the next `DamageEffectShow`.
    virtual void SetDamageEffect(int index) { mBoosterDamageEffect = index; }
    virtual void DamageEffectShow();

    // For the collectors

    virtual bool IsCollectCompleted() const { return false; }
    /// For an item that hides under obstacles: false if it can't hop under that one.
    virtual bool MoveObstacleInside(Tile& /*obstacle*/) { return false; }

    // For whatever chooses its own target

    /// Whether this is a boss that can't be hurt now.
    virtual bool IsStun() const { return false; }
    /// Whether this is a car of a train that can't move on.
    virtual bool IsStalled() const { return false; }
    /// For a picture to be uncovered: the numbers of the cells that it lies under.
    virtual std::vector<int> CollectRanges() const { return {}; }

    // Looks: Tile.Looks.cpp

    /// The first picture of its template, or null.
    SpriteRenderer* MainSprite() const;
    /// Each picture is drawn at its template's order plus this.
    virtual void SetSorting(int addOrder);
    virtual void SetSortingLayer(SortingLayer layer);
    virtual int GetLayerSortingOrder() const;
    virtual SortingLayer GetSortingLayerID() const;
    virtual void SetHighlight(bool isHighlight);
    virtual void SetBoosterHighlight(bool isHighlight);
    /// Whether a booster's highlight is also meant for the block beneath it.
    virtual bool SharesHighlight() const { return false; }
    void SetVisible(bool visible);

    /// Answers false if the piece has no animator.
    virtual bool PlayAnimation(BlockAnimType type, BlockAnchor direction = BlockAnchor::Left);
    virtual void PlaySpawn(Fx fx);
    virtual void PlayExplosion() { PlayAnimation(BlockAnimType::Explosion); }
    /// The explosion's effect plays only once in a life.
    virtual void ShowExplosionFx();
    virtual void ShowMatchingFx();
    void ShowDestroyedFx();
    /// Sets how long the piece waits for its turn in the ripple of a popping group.
    virtual void SetPopDelay(float /*seconds*/) {}
    /// Shows what the piece's group would become; null shows nothing.
    virtual void OnSuggestSimbol(const RowRef<BlockMatchData>&) {}
    virtual void OnExplodeSimbol() {}

    /// A match effect stays until the piece is unlocked.
    virtual void AttachMatchEffect(SceneObject& effect);
    /// A goal effect replaces the one before it.
    virtual void AttachGoalEffect(SceneObject& effect);
    /// Effects that hang on it go back to their pools by themselves.
    virtual void RemoveEffects();

protected:
    // What `Destroy` and `Reset` do, once in a life. Overrides call these last.
    virtual void DoDestroy(Exit exit, Scoring scoring);
    virtual void DoReset();

    virtual void SetBlockData(int blockID);
    virtual void SetSprites();
    virtual void SetRigidBody();
    void OnDeactivated() override;

    /// Plays an effect of the table at the piece's place; null for an id below 1.
    SceneObject* PlayEffect(int fxIndex);
    /// The effect of `ShowExplosionFx`; null if that has been shown.
    SceneObject* PlayExplosionEffect();
    /// Tells the quests that the piece has gone.
    void ReportDestroyed() const;
    Animator* GetAnimator() const;
    TileTextRenderer* ShieldText() const;
    void SetGroupID(int group) { mGroupID = group; }

private:
    struct Picture {
        Link<Renderer> renderer;
        int order = 0;
    };

    void LeavePlay();
    bool Floats() const { return mData->moveCheck == 1 && !HasFlag(TileFlags::Freezen); }
    /// The cell in which covers are looked for.
    Cell ReferenceCell() const;
    Tile* FindCover(Cell cell, Cover which) const;
    void ApplyConstraints();
    void RemoveMatchEffects();

    Link<SceneObject> mSquashPivot; ///< Optional. Its pictures hang from it, so that they squash against what is above.

    // The parts of its template, looked up in its first life.
    std::vector<Picture> mPictures;
    Link<Animator> mAnimator;
    Link<TileTextRenderer> mShieldText;
    Link<Collider> mCollider;
    Link<Body> mBody;
    Constraints mOwnConstraints{};

    Ref<PuzzleBoard> mBoard;
    RowRef<BlockData> mData = BlankRow<BlockData>();
    uint32_t mFlags = 0;
    Cell mCell;
    TileLayer mLayer = TileLayer::Center;
    int mGroupID = 0;
    int mShield = 0;
    int mExplodedTurn = -1;
    int mBoosterDamageEffect = 0;
    bool mIsLeaving = false;
    bool mIsHeld = false;
    LandingSense mLanding;
    Tween mMoveSequence;
    Tween mGlide;
    BlockAnchor mMoveDirection = BlockAnchor::Bottom;
    std::optional<Vec2> mMatchedPosition;
    std::vector<Ref<SceneObject>> mMatchEffects;
    Ref<SceneObject> mGoalEffect;
};

/// The tile, or null unless it is in play and not on its way into a merge.
inline Tile* GetAvailableTile(Ref<Tile> tile) {
    Tile* found = tile.Get();
    return found && found->IsAvailable() ? found : nullptr;
}

inline bool IsBlockDestroyed(Ref<Tile> tile) {
    return !tile || tile->IsDestroyed();
}

} // namespace game
