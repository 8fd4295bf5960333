/*
 * Collects the blocks that a rainbow affects and works through them, sending ribbons one after the
 * other. `SetMatchBlock` has to run after `Create`, which clears the partner, and before the
 * explosion, because `AddBlast` reads it to choose between taking and turning, and records the
 * choice in `mIsSpwaping`. The routine `Explode` follows that flag into `Claim`, which locks the
 * blocks, or `Swapped`, which replaces some by specials. Both report through the caller's list,
 * and both wait between ribbons, so tiles can vanish while they run.
 */
#include "game/puzzle/board/specials/RainbowBomb.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/specials/RainbowTrailEffect.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

/// The pause before the first ribbon, and after the last.
constexpr float kPauseSeconds = 0.25f;
constexpr float kRibbonSeconds = 0.1f;

TileList ColorBlocksInPlay(const PuzzleBoard& board) {
    TileList blocks = board.Grid().GetAvailableCenterTiles();
    std::erase_if(blocks, [](Ref<Tile> tile) { return GetMatchBlockColor(tile) == BlockColor::None; });
    return blocks;
}

/// A cover is hit in place of the block under it.
Ref<Tile> CoverOrItself(Ref<Tile> block) {
    Tile* cover = block->GetExistUpperTile();
    return cover ? Ref<Tile>(cover) : block;
}

} // namespace

DESCRIBE(RainbowBomb) {
    FIELD(mBombComboMatchingFx);
    FIELD(mStripedComboMatchingFx);
}

void RainbowBomb::Create(PuzzleBoard& board, const TileBirth& birth) {
    mMatchBlockID = 0;
    mIsSpwaping = false;
    SpecialBlock::Create(board, birth);
}

// Keeps the partner's ID and not the piece, so its row can still be looked up after the piece has
// gone.
void RainbowBomb::SetMatchBlock(const Tile* matchBlock) {
    using enum BlockSubType;
    mMatchBlockID = matchBlock ? matchBlock->BlockID() : 0;
    const BlockSubType kind = matchBlock ? matchBlock->GetBlockSubType() : None;
    if (kind == SmallBomb) PlayEffect(mBombComboMatchingFx);
    if (kind == Horizontal || kind == Vertical) PlayEffect(mStripedComboMatchingFx);
}

RowRef<BlockData> RainbowBomb::GetMatchBlockData() const {
    return mMatchBlockID != 0 ? BlockTables::GetBlockData(mMatchBlockID) : nullptr;
}

bool RainbowBomb::IsExistSpawpingBlocks() const {
    return std::ranges::any_of(Board().Grid().CenterLayer(),
                               [](Ref<Tile> tile) { return GetMatchBlockColor(tile) != BlockColor::None; });
}

void RainbowBomb::AddBlast(TileList& reached) {
    // While the board is awarding, the partner is ignored and the commonest colour is taken.
    const RowRef<BlockData> partner = Board().CurrentlyAwarding() ? nullptr : GetMatchBlockData();
    mIsSpwaping = partner && partner->type == BlockType::Special;
    if (mIsSpwaping) AddRangeNotContains(reached, GetColorSpawpingBlocks());
    else AddRangeNotContains(reached, partner ? GetColorMatchBlocks(partner->color) : GetManyColorBlocks());

    for (const Ref<Tile> tile : reached) {
        ColorBlock* block = AsColorBlock(tile.Get());
        if (block && !mIsSpwaping) block->SetExecuteMatchExplode();
    }
    reached.emplace_back(*this);
}

// The largest group wins, and a tie stays with the colour that got there first: if red reaches 4
// before blue does, blue needs a fifth to replace it. A cover over several blocks of a colour
// counts once, and blocks that are already locked don't count. `most` may point into the map
// because inserting other colours doesn't move its entries.
TileList RainbowBomb::GetManyColorBlocks() const {
    std::map<BlockColor, TileList> byColor;
    const TileList* most = nullptr;
    for (const Ref<Tile> block : ColorBlocksInPlay(Board())) {
        if (block->HasFlag(TileFlags::ExplodeLocked)) continue;
        TileList& sameColor = byColor[GetBlockColor(block)];
        AddIfNotContains(sameColor, CoverOrItself(block));
        if (!most || sameColor.size() > most->size()) most = &sameColor;
    }
    return most ? *most : TileList();
}

// Blocks that are already locked stay in this list; `Claim` passes them on without a ribbon.
TileList RainbowBomb::GetColorMatchBlocks(BlockColor color) const {
    TileList tiles;
    for (const Ref<Tile> block : ColorBlocksInPlay(Board())) {
        if (GetBlockColor(block) == color) tiles.push_back(CoverOrItself(block));
    }
    return tiles;
}

TileList RainbowBomb::GetColorSpawpingBlocks() const {
    TileList blocks = ColorBlocksInPlay(Board());
    std::erase_if(blocks,
                  [this](Ref<Tile> block) { return !block->IsMoveable() || !IsAvailableColor(Board(), block); });
    return blocks;
}

Routine RainbowBomb::Explode(Cause cause, TileList* reached) {
    const float pace = Board().ChainPace();
    PlayExplosionReady();
    PlayExplosionDelay();
    TileList blast = Explode(cause);
    ExplodeLocked();
    co_await Seconds(kPauseSeconds * pace);

    if (mIsSpwaping) {
        ForgetBlast();
        // The rainbow is no candidate for turning, so it leaves the list and goes straight into
        // `reached`.
        std::erase(blast, this);
        reached->emplace_back(*this);
        co_await Swapped(std::move(blast), reached, kRibbonSeconds * pace);
    } else {
        co_await Claim(std::move(blast), reached, kRibbonSeconds * pace);
    }
    co_await Seconds(kPauseSeconds * pace);
}

Routine RainbowBomb::Claim(TileList tiles, TileList* reached, float secondsEach) {
    int ribbons = 0;
    for (const Ref<Tile> tile : tiles) {
        if (IsBlockDestroyed(tile)) continue;
        // Has to be read before `Lock`, after which the tile counts as locked and would get no
        // ribbon.
        const bool getsRibbon = !tile->HasFlag(TileFlags::ExplodeLocked) && tile->GetBlockType() != BlockType::Obstacle;
        Lock({tile}, *reached);
        if (!getsRibbon) continue;
        ShowTrailFx(*tile, ribbons++);
        co_await Seconds(secondsEach);
        if (tile) ShowMatchFx(*tile);
    }
}

Routine RainbowBomb::Swapped(TileList candidates, TileList* made, float secondsEach) {
    const int count =
        GameTableManager::Instance()->RainbowSpecialBlocksSwapingCount(static_cast<int>(candidates.size()));
    // A draw that is no colour block any more uses up a candidate but not a turn. With a count of
    // 3 and four candidates, one of them such, three are still turned.
    for (int turned = 0; turned < count && !candidates.empty();) {
        const Ref<Tile> block = TakeRandomItem(candidates, Board().Dice());
        if (!AsColorBlock(GetAvailableTile(block))) continue;

        // Taken before the wait, in which the block can move or go; the special appears at this
        // place.
        const Vec2 position = block->GetPosition();
        const Ref<RainbowTrailEffect> trail = ShowTrailFx(*block, turned++);
        co_await Seconds(secondsEach);
        Tile* special = TurnIntoSpecial(block, position);
        // The ribbon was aimed at the old block, so it now follows the special. Without one it
        // flies on to the last place it knew.
        if (trail) trail->SetDestTile(special);
        AddNotNull(*made, special);
    }
}

Tile* RainbowBomb::TurnIntoSpecial(Ref<Tile> block, Vec2 position) {
    const int blockID = GameTableManager::Instance()->RainbowSpecialBlocksRandomMatch(mMatchBlockID);
    Board().DestroyTile(block, Scoring::Unscored);
    Tile* special = Board().Grid().CreateTileFromIndex(position, blockID, 0, Fx::Shown);
    if (!special) return nullptr;
    special->ExplodeLocked();
    special->SetHoldSimulate(true);
    ShowMatchFx(*special);
    return special;
}

RainbowTrailEffect* RainbowBomb::ShowTrailFx(Tile& target, int number) {
    // `autoKill` is off because the ribbon goes back to its pool by itself when its flight ends.
    SceneObject* effect = Board().PlayTileEffect(FxPools::RainbowTrailFx,
                                                 {.parent = &Object(), .position = GetPosition(), .autoKill = false});
    if (!effect) return nullptr;
    PlayPopNote(number % kPopNotes);
    auto& trail = effect->GetOrAdd<RainbowTrailEffect>();
    trail.Move(target);
    return &trail;
}

void RainbowBomb::ShowMatchFx(Tile& target) {
    if (!target.IsCenterLayer()) return;
    SceneObject* mark = Board().PlayTileEffect(
        FxPools::RainbowMatchFx, {.parent = &target.Object(), .position = target.GetPosition(), .autoKill = false});
    if (mark) target.AttachMatchEffect(*mark);
}

} // namespace game
