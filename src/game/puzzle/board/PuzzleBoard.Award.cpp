// The two shows with which a won stage can end.

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Collections.h"
#include "game/frame/UIEvent.h"
#include "game/frame/UIEventData.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"

namespace game {
namespace {

constexpr int kClosingSound = 10022;
constexpr int kSparkleFx = 119261;

constexpr float kClearSeconds = 3;
constexpr float kSecondsPerTurn = 0.25f;
constexpr float kShortestFuse = 0.03f;
/// From the last explosion to the result; of that, the board is still for at least `kShortestRest`.
constexpr float kClosingSeconds = 0.75f;
constexpr float kShortestRest = 0.2f;

/// A sound that plays for as long as this value lives.
struct ClosingSound {
    ~ClosingSound() { SoundManager::StopSound(source); }
    Ref<EffectSource> source = SoundManager::PlaySound(kClosingSound);
};

/// A spare move turns a block only where the player sees it happen.
TileList FindBlocksToConvert(const PuzzleTileGrid& grid) {
    TileList blocks = grid.GetAvailableCenterTiles();
    std::erase_if(blocks, [&grid](Ref<Tile> tile) {
        return !AsColorBlock(tile.Get()) || !tile->IsMatchable() || !tile->IsMoveable() ||
               !grid.IsInPlay(tile->GetPosition());
    });
    return blocks;
}

// Searches the layer afresh on each call, because every explosion may change it. Null means that
// no special block is left but those in `passedOver`.
Ref<Tile> FindSpecialBlock(const PuzzleTileGrid& grid, const TileList& passedOver) {
    for (const Ref<Tile> tile : grid.CenterLayer()) {
        if (IsAvailableSpecialBlock(tile) && !Contains(passedOver, tile)) return tile;
    }
    return {};
}

} // namespace

void PuzzleBoard::PlayClearAnimation() {
    if (!CurrentlyAwarding()) StartRoutine(WaitClearAsync());
}

Routine PuzzleBoard::WaitClearAsync() {
    {
        // Locals of a coroutine live on across `co_await`, so the sound plays through the wait and
        // stops at the closing brace, before the result opens.
        const ClosingSound sound;
        const ConditionHold awarding = mConditions.Hold(PBCondiType::Awarding);
        UIEvent::SendExpression(ExpressionAni::WIN);
        co_await Seconds(kClearSeconds);
    }
    mStage->OpenResultPopup(kStageWon);
}

void PuzzleBoard::AwardSpecialBlocks() {
    if (!CurrentlyAwarding()) StartRoutine(AwardSpecialBlocksAsync());
}

// Spare moves become special blocks, these explode, the board comes to rest, and then the result
// opens. Skipping doesn't break this off: it only drops waits, so the moves are still used up and
// the special blocks still go off.
Routine PuzzleBoard::AwardSpecialBlocksAsync() {
    {
        const ClosingSound sound;
        // Unlike in `WaitClearAsync`, the condition is added rather than held, so leaving the
        // scope doesn't take it back.
        mConditions.AddPBCondition(PBCondiType::Awarding);
        if (IPuzzleScreen* screen = CurrentPuzzleScreen()) screen->ShowAwardSpecialSkipBtn(true);
        co_await ConvertSpareTurns();
        co_await ExplodeAllSpecialBlocks();

        if (!CurrentlyAwardingSkiped()) {
            // The time the board takes to settle counts towards the closing pause. After 0.3
            // seconds of settling, 0.45 remain; after 0.7, only 0.05 would, so the wait is raised
            // to 0.2.
            const double since = Clock::Get().Now(Time::Game);
            co_await PuzzleYieldInstruction::WaitWhileApplyGravitySync(*this);
            const auto waited = static_cast<float>(Clock::Get().Now(Time::Game) - since);
            co_await Seconds(std::max(kClosingSeconds - waited, kShortestRest));
        }
    }
    mStage->OpenResultPopup(kStageWon);
}

Routine PuzzleBoard::ConvertSpareTurns() {
    TileList blocks = FindBlocksToConvert(Grid());
    const int conversions = std::min(mStage->CurrentLimit(), static_cast<int>(blocks.size()));
    // The more conversions, the shorter the fuse: 6 give 1/10 of a second, while 40 would give
    // about 0.023 and are held at 0.03. The added 4 also keeps the divisor above 0 when there is
    // nothing to convert.
    mAwardedExplodeDelayTime = std::max(1 / static_cast<float>(conversions + 4), kShortestFuse);

    // Each pass takes a block out of the list, so the loop ends even when moves outnumber blocks.
    while (mStage->CurrentLimit() > 0 && !blocks.empty()) {
        const Ref<Tile> block = TakeRandomItem(blocks, mDice);
        // The list was made before the waits, and a block may have gone since. It costs no move.
        if (IsBlockDestroyed(block)) continue;
        // Read before the block is destroyed, since its successor and the sparkle need the place.
        const Vec2 position = block->GetPosition();
        block->Destroy(Exit::Quiet, Scoring::Unscored);
        const int special = GetRandomItem(GameTableManager::Instance()->SystemConf()->awardSpecialBlocks, mDice);
        // A drawn 0 leaves the place empty, yet the move is spent all the same.
        if (special != 0) Grid().CreateTileFromIndex(position, special, 0, Fx::Shown);
        PlayTileEffect(kSparkleFx, {.position = position});
        mStage->SetLimit(mStage->CurrentLimit() - 1);
        // Asked anew in each pass, so a skip halfway through turns the rest without a pause.
        if (!CurrentlyAwardingSkiped()) co_await Seconds(kSecondsPerTurn);
    }
}

Routine PuzzleBoard::ExplodeAllSpecialBlocks() {
    TileList tried; // A special block with a shield outlives its own explosion.
    while (const Ref<Tile> special = FindSpecialBlock(Grid(), tried)) {
        // Noted before it explodes, so that each block is set off once at most and the search
        // comes to an end.
        tried.push_back(special);
        if (CurrentlyAwardingSkiped()) {
            ExplodeTile(Cause::Blast, special, Compliment::Counts);
        } else {
            // Unskipped, the next search waits for the explosion and then for gravity, so the
            // blocks go off one after another.
            co_await ExplodeTileRoutine(Cause::Blast, special, {});
            co_await ApplyGravityAsync(Mover::Board, 0);
        }
    }
}

} // namespace game
