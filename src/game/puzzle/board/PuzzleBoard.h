#pragma once

#include "engine/core/Random.h"
#include "engine/core/Result.h"
#include "engine/motion/Timers.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardEvents.h"
#include "game/puzzle/board/state/BoardConditions.h"
#include "game/tables/RowRef.h"

namespace engine {
struct Touch;
}

namespace game {

class BoardFrame;
class Combo;
class IPuzzleScreen;
class IPuzzleStage;
class IPuzzleWorld;
class PuzzleSuggest;
class PuzzleTileGrid;
class SkillCastingInput;
class SpawnerGroups;
class SpecialBomb;
class TileCollector;
struct BlockMatchData;
struct BoardMatch;

/// One thing that a player could do now.
struct PuzzleMove {
    Ref<Tile> tapped;
    TileList tiles;                   ///< All that the move would pop, combine or blast; not what that sets off.
    RowRef<BlockMatchData> matchData; ///< What a large group would become.
};

/// How an effect of the effect table is played.
struct TileEffect {
    SceneObject* parent = nullptr; ///< Counts only if the row says "attach".
    Vec2 position;                 ///< In the world.
    bool autoKill = true;          ///< The effect goes after its row's life time.
    bool soundPlay = true;
    bool animEvent = false; ///< Asked for by an animation; the row must say the same.
};

/// A piece, and the block that it is to become.
struct TileReplacement {
    Ref<Tile> tile;
    int blockID = 0;
};

/// The play field. It leads a turn from the tap to the refill and reports to its stage; each step has a source file of
/// its own, named below. The pieces lie in its `Grid`, its groups are known to its `Suggest`, and search/ has the
/// questions that skills and blocks ask of it. `PuzzleBoardScroller` makes one.
class PuzzleBoard final : public Component {
    COMPONENT(PuzzleBoard, Component);

public:
    PuzzleBoard();
    ~PuzzleBoard() override;

    // A round: PuzzleBoard.cpp

    void Initialize(IPuzzleStage& stage, IPuzzleWorld& world);
    /// Closes the level that is open, and lays this one out in a new physics world. The round takes its seed from
    /// `Chance`: reseed that first, and the same taps give the same board.
    Result<> LoadLevel(Level level);
    void ReloadLevel();
    /// Stops all that runs and empties the board. Safe from inside any of the board's own reports.
    void CloseLevel();
    void OnStartPhase(int phaseNum);
    void OnEndPhase(int phaseNum);
    /// Phases count from 1. The scroller sets the number when the camera sets off, before that phase starts.
    int GetCurrentPhaseNum() const { return mPhaseNum; }
    void SetCurrentPhaseNum(int phaseNum);
    void OnStartGame();
    enum class Ending { StageIsOver, MayContinue };
    void OnEndGame(Ending ending);
    void OnContinueGame();

    const Level& CurrentLevel() const { return *mLevel; }
    /// For blocks that change the level, as by adding a colour. `ReloadLevel` keeps such changes.
    Level& EditLevel() { return *mLevel; }
    IPuzzleStage& CurrentPuzzleStage() const { return *mStage; }
    IPuzzleWorld& CurrentWorld() const { return *mWorld; }
    PuzzleTileGrid& Grid() const;
    PuzzleSuggest& Suggest() const { return *mSuggest; }
    SpawnerGroups& Spawners() const { return *mSpawners; }
    BoardEvents& Events() { return mEvents; }
    BoardConditions& Conditions() { return mConditions; }
    /// The chance for all that decides how the round goes. Looks and sounds must not draw from it.
    Random& Dice() { return mDice; }
    /// Owns tweens and delayed calls that must end with the level.
    Lifetime& Round() { return mRound; }

    // What the board is busy with

    bool HasPBCondition(PBCondiType condition) const { return mConditions.HasPBCondition(condition); }
    bool CurrentlyRearranging() const { return HasPBCondition(PBCondiType::Rearranging); }
    bool CurrentlyAwarding() const { return HasPBCondition(PBCondiType::Awarding); }
    bool CurrentlyAwardingSkiped() const { return CurrentlyAwarding() && HasPBCondition(PBCondiType::AwardSkiped); }
    /// Whether a tap would count now. Blocks that are still rising don't bar taps.
    bool CurrentlyHandleInput() const;
    /// Whether tiles are on their way into a special block.
    bool CurrentlyMatching() const;
    bool IsLevelRegening() const { return mRegenRoutine.IsRunning(); }
    /// Whether the rules are done with the turn, and no piece is acting. Blocks may still be rising.
    bool IsStill() const;
    /// Whether the board is still, the refill is done, and every block has come to rest.
    bool IsResting() const;

    // Taps: PuzzleBoard.Input.cpp. The stage calls one of the first two in each update.

    void HandleInput();
    void HandleBoosterInput(SkillCastingInput& booster);
    /// The piece that a press there would pick.
    Tile* GetTouchDragableTile(Vec2 screenPoint) const;
    /// The topmost piece under that point, of any kind.
    Tile* GetTouchGridTile(Vec2 screenPoint) const;
    Tile* GetBoosterTouchTile(Vec2 screenPoint) const;

    // Players without a finger: PuzzleBoard.Moves.cpp

    /// Searches the board anew for all moves. The list is empty on a stuck board.
    std::vector<PuzzleMove> ListMoves();
    /// Makes the move as a tap would. False if that began no turn.
    bool MakeMove(const PuzzleMove& move);
    /// A hash of every piece's kind, state and exact place.
    uint64_t Hash() const;

    // Matches: PuzzleBoard.Matches.cpp

    /// For tutorials: the group of this tile is resolved at the next chance, without costing a move.
    void SetSelectedTile(Ref<Tile> tile) { mSelectedTile = tile; }
    /// Resolves the group of the selected tile. False if there is no such group.
    bool HandleDetectMatches();
    void MatchingSequenceKill();

    // Explosions: PuzzleBoard.Explosions.cpp. A tile that is gone is passed over. What sets pieces off as a turn of its
    // own calls one of the `...Generated...` below. Within a turn that is running:
    //     a hit that spreads: `ExplodeTile`; `ExplodeTileRoutine` lets the special blocks be seen going off
    //     a hit on this piece alone: `ExplodeTileNonRecursive`
    //     its end, whatever it could withstand: `DestroyTileNonRecursive`; `DestroyTile` without an explosion
    // The others are steps of these.

    /// Deals one hit to the tile and to all that it sets off.
    void ExplodeTile(Cause cause, Ref<Tile> tile, Compliment compliment);
    /// As `ExplodeTile`, but waits while special blocks go off.
    Routine ExplodeTileRoutine(Cause cause, Ref<Tile> tile, Hit hit);
    /// Adds the tile's chain to `exploded`, depth first, and hits nothing.
    void ExplodeTileRecursive(Cause cause, Ref<Tile> tile, TileList& exploded);
    /// Whether the specials that the first one reaches take their time too.
    enum class Chain { OneByOne, AtOnce };
    Routine ExplodeTileRecursiveRoutine(Cause cause, Ref<Tile> tile, Chain chain, TileList* exploded);
    /// The share of its usual waits that a special block takes now: a long chain hurries.
    float ChainPace() const;
    /// Hits each tile once, and scores and counts what breaks.
    void DamageTiles(const TileList& exploded, Hit hit, Compliment compliment);
    /// For a tile that is to merge: hits what lies beside it and counts it. False if it can't leave its place.
    bool ExplodeTileMatch(Ref<Tile> tile, Compliment compliment);
    void ExplodeTileNonRecursive(Ref<Tile> tile, Scoring scoring, Fx fx);
    /// Breaks the tile, whatever shield and steps it has left.
    void DestroyTileNonRecursive(Ref<Tile> tile, Scoring scoring, Fx fx);
    /// Takes the tile away without an explosion. False if it was gone already.
    bool DestroyTile(Ref<Tile> tile, Scoring scoring);
    Routine ReplaceTileRoutine(Ref<Tile> tile, int replaceID, int changeFx);

    // Special blocks and boosters: PuzzleBoard.Specials.cpp. Each bars taps, waits `delay` seconds, deals with its
    // pieces one after the other, and ends the turn.

    using Callback = std::function<void()>;
    void ExplodeGeneratedTiles(TileList tiles, float delay = 0, Callback callback = {});
    /// Each piece that is reached takes `explodeCount` hits, and the turn isn't the player's.
    void ExplodeGeneratedBooster(TileList tiles, float delay, int explodeCount, Cause cause, Callback callback);
    /// First the selected group merges, in the first of these cells that it holds. What it becomes is spared.
    void ExplodeGeneratedSpecialCombo(TileList tiles, std::vector<int> matchCoordinate);
    /// The slow explosion of the greatest bomb.
    void ExplodeGeneratedRainbowCombo(TileList tiles, float delay);
    /// Turns pieces into other blocks. Taps are still barred during the callback.
    void ReplaceGeneratedBooster(std::vector<TileReplacement> replacements, float delay, Callback callback,
                                 int changeFx);

    // Rising and refill: PuzzleBoard.Gravity.cpp

    /// Waits for other rearranging, then refills, collects, and ends the turn.
    Routine ApplyGravityAsync(Mover mover, float delay);
    void StartApplyGravityWaitAsync() { StartRoutine(ApplyGravityAsync(Mover::Board, 0)); }
    /// Stops all blocks in mid-air, or lets them go on as fast as before. Searches find them either way.
    void SetTileSimulated(bool simulate);
    /// Makes all blocks as firm as walls. The refill stops meanwhile, since it can't tell what is lacking.
    void SetTileHoldSimulate(bool hold);
    bool IsHoldingTiles() const { return mIsHoldingTiles; }
    /// The player's turns that have ended on this level.
    int CurrentTurnAccumulNumber() const { return mTurnsEnded; }

    // A stuck board: PuzzleBoard.Regen.cpp

    bool IsNeedRegenLevel();
    /// Once the board is still, gives the colour blocks new colours that hold a move.
    void OnStartRegenLevel(std::function<void()> completion);
    void OnEndRegenLevel();
    /// Gives the colour blocks new colours at once, whether the board is stuck or not.
    void RecolorBlocks();
    void OnStopRegenLevel() const { mRegenRoutine.Stop(); }

    // The end of a won stage: PuzzleBoard.Award.cpp. Both open the result, and do nothing while one of them runs.

    /// Lets the player look at the won board for three seconds before the result opens.
    void PlayClearAnimation();
    /// Each spare move becomes a special block, and then all go off. With `AwardSkiped` set, the rest happens at once.
    /// The board takes no taps from then on.
    void AwardSpecialBlocks();
    /// The seconds that a bomb's fuse burns during the award: the more bombs, the shorter.
    float AwardedExplodeDelayTime() const { return mAwardedExplodeDelayTime; }

    // The marks of a collect event: PuzzleBoard.CollectEvent.cpp

    /// The running event's row of `EventBlockCollectTable`, or 0.
    int CurrentCollectEventId() const { return mCollectEventId; }
    bool IsValidCollectEvent() const { return mCollectEventId > 0; }

    // Effects: PuzzleBoard.Effects.cpp

    /// Plays a row of the effect table. Null if there is no such row, or while the award is being skipped.
    SceneObject* PlayTileEffect(int fxIndex, const TileEffect& how);
    void DrawDarkScreen(bool isDraw);
    /// For a won stage, until the level is loaded again.
    void LetNightFall();

    // The stage: PuzzleBoard.Stage.cpp

    /// Whether the stage is over, or its goals are met and it has yet to notice.
    bool IsStageEnd() const;
    IPuzzleScreen* CurrentPuzzleScreen() const;
    /// Counts the player's moves, also on a timed stage. A piece is hit from beside only once in each move.
    int CurrentTurnCount() const { return mMovesBegun; }
    void PerformMove();
    void UpdateGameState(const Tile& tile);
    void InitConsecutiveCascades() { mConsecutiveCascades = 0; }

private:
    enum class Cost { Move, Nothing };

    void FixedUpdate() override;
    void OnDeactivated() override;
    void StopSuggesting();

    void OnPress(const Touch& touch);
    void OnRelease(const Touch& touch);
    void LetGoOfPressedTiles();
    bool Tap(Tile& tile);

    std::optional<BoardMatch> DetectMatch(Ref<Tile> selected);
    Routine HandleMatches(BoardMatch match, Mover mover, Cost cost);
    void PopGroup(const BoardMatch& match);
    void ShowMatchFX(const BoardMatch& match);
    Routine MatchResolvesRoutine(BoardMatch match, Mover mover);
    // Both leave `made` null if no special block comes of it.
    Routine HandleSpecialMatches(std::vector<int> matchCoordinate, Ref<Tile>* made);
    Routine Merge(BoardMatch match, Ref<Tile>* made);

    /// Destroys the tile and answers its score, which the caller must report.
    int Break(Ref<Tile> tile, Scoring scoring, Fx fx, Compliment compliment);
    void BreakAlone(Ref<Tile> tile, Scoring scoring, Fx fx);
    Routine ExplodeGroupTilesAsync(TileList tiles);

    void HandleSelected(Tile& tile);
    bool StartCombo(Tile& tapped);
    Routine ComboRoutine(std::unique_ptr<Combo> combo);
    Routine ExplodeGeneratedTilesSync(TileList tiles, float delay, Hit hit, Cause cause, Callback callback);
    /// Leaves the end of the turn to its caller.
    Routine ExplodeGeneratedTilesAsync(TileList tiles);
    Routine ExplodeGeneratedSpecialComboAsync(TileList tiles, std::vector<int> matchCoordinate);
    Routine ExplodeGeneratedRainbowComboAsync(TileList tiles, float delay);
    Routine ExplodeRainbowComboRoutine(Ref<Tile> bomb);
    Routine ReplaceGeneratedTilesAsync(std::vector<TileReplacement> replacements, float delay, Callback callback,
                                       int changeFx);
    Routine HoldStill(float seconds);
    Routine LetRise(Mover mover);

    void ShowExplodeRange(Ref<Tile> pressed);
    Routine ExplodeRangePreview(Ref<SpecialBomb> bomb);

    bool HandleCollectResolves();
    void OnLevelStartRearrange(Mover mover);
    void OnLevelWasRearranged(Mover mover);
    void TopUp();
    void FeelLandings();
    Routine PlaySpawnAnimRoutine(float delay);

    Routine RegenLevelRoutine(std::function<void()> completion);

    Routine WaitClearAsync();
    Routine AwardSpecialBlocksAsync();
    Routine ConvertSpareTurns();
    Routine ExplodeAllSpecialBlocks();

    void EnableCollectEvent();
    void PlaceCollectEventMarks();
    void DisableCollectEvent();

    void BeginTurn();
    void ReportTile(Tile& tile);
    void ReportScore(int score);

    Link<PuzzleTileGrid> mGrid;
    Link<BoardFrame> mFrame;
    IPuzzleStage* mStage = nullptr;
    IPuzzleWorld* mWorld = nullptr;
    std::unique_ptr<Level> mLevel;
    std::unique_ptr<PuzzleSuggest> mSuggest;
    std::unique_ptr<SpawnerGroups> mSpawners;
    std::vector<std::unique_ptr<TileCollector>> mCollectors;
    BoardEvents mEvents;
    BoardConditions mConditions;
    Lifetime mRound;
    Random mDice;
    bool mIsOpen = false;

    int mPhaseNum = 1;
    int mMovesBegun = 0;
    int mTurnsEnded = 0;
    int mConsecutiveCascades = 0; ///< The explosions of this turn that scored.
    int mSpecialsInChain = 0;
    int mCollectEventId = 0;
    bool mHasBegunToFill = false;
    bool mIsHoldingTiles = false;
    Deadline mNextTopUp;
    float mAwardedExplodeDelayTime = 0.15f;
    RoutineHandle mRegenRoutine;
    std::vector<Tween> mMatchingSeqs;
    Ref<SceneObject> mDarkScreen;
    Deadline mNextLandingSound;

    Deadline mNextSuggestion;
    Deadline mLongPress;
    int64_t mFingerRestedAt = -1; ///< The last frame in which a finger lay on the board, and the stage let it count.
    Ref<Tile> mDragTile;          ///< The tile on which the finger went down.
    TileList mPressedTiles;       ///< The group of `mDragTile`, which is shown squashed.
    Ref<Tile> mSelectedTile;
};

} // namespace game
