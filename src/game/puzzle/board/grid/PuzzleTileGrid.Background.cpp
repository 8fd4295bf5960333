// What lies on the board and is no tile: holes, slopes, pillars, triggers, walls and goal posts.

#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/LookExtensions.h"
#include "game/puzzle/board/grid/PuzzleTileTrigger.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"

namespace game {
namespace {

constexpr int kHoleLooks = 5;
constexpr int kLookOfLoneHole = 4;

// The null test lets this run over a layer with empty places.
bool IsGoalItem(Ref<Tile> tile) {
    return tile && tile->GetBlockSubType() == BlockSubType::GoalCollect;
}

bool SpawnsGoalItems(const Level& level) {
    // Spawner records are of several kinds; the cast gives null for those that are no assignment,
    // and they are passed over.
    return std::ranges::any_of(level.spawners, [](const auto& record) {
        const auto* assignment = dynamic_cast<const AssignmentLevelSpawner*>(record.get());
        return assignment && assignment->IsGoalCollectBlock();
    });
}

} // namespace

// Trigger and pillar are set independently of the rest, but a cell marked as both slope and hole
// becomes a slope. The triggers must all be placed before the last call, which shows those of
// group 1 and hides the others.
void PuzzleTileGrid::LayOutBackground() {
    const Level& level = CurrentLevel();
    for (int index = 0; index < level.GetTotalCount(); ++index) {
        const Cell cell = CellOf(index);
        if (level.IsTrigger(index)) SetTriggerTile(cell);
        if (level.GetPillarGroup(index) == 1) SetPillarTile(cell);
        if (level.IsSlope(index)) SetSlopeTile(cell);
        else if (level.IsHole(index)) SetHoleTile(cell);
    }
    // A closed column goes on behind the clouds.
    for (int x = 0; x < mWidth; ++x) {
        // The last row decides: if its cell is a hole, the column gets more holes below the grid.
        // With a height of 9 these begin at row 9.
        if (!level.IsHole(x, mHeight - 1)) continue;
        for (int row = 0; row < Flow::kHiddenRows; ++row) SetHoleTile({x, mHeight + row});
    }
    SetLayoutCollider();
    SetActiveTriggerTile(1);
}

// Null if the pools give nothing for that name. Callers test this before they mark the ground, so
// the marks for holes and slopes match the pieces that were really placed.
SceneObject* PuzzleTileGrid::PlacePiece(std::string_view resource, Vec2 position) {
    SceneObject* piece = mTilePools->GetPoolOrAddObject(resource);
    if (piece) piece->SetWorldPosition(position);
    return piece;
}

void PuzzleTileGrid::SetHoleTile(Cell cell) {
    const SceneObject* hole = PlacePiece("puzzle_board_hole", GetTilePos(cell));
    if (!hole) return;
    // The hidden rows lie outside the grid and have no entry in `mGround`.
    if (IsInside(cell)) mGround[IndexOf(cell)] = FlowCell::Fixed;

    const auto isHole = [&](int right, int down) { return CurrentLevel().IsHole(cell.x + right, cell.y + down); };
    // This looks at neighbours beyond the edges as well, and for hidden rows at cells below the
    // grid, so `IsHole` has to answer for such coordinates.
    const bool isInWall = isHole(-1, 0) || isHole(1, 0) || isHole(0, -1) || isHole(0, 1);
    const int look = isInWall ? Chance::Get().Looks().Range(1, kHoleLooks + 1) : kLookOfLoneHole;
    if (auto* picture = hole->FindBelow<SpriteRenderer>(Inactive::Skip)) {
        picture->SetSprite(fmt::format("blast_sprite_backtile_b_{}", look));
    }
}

void PuzzleTileGrid::SetSlopeTile(Cell cell) {
    const BlockAnchor side = CurrentLevel().GetSlopeDir(IndexOf(cell));
    // A slope with another direction places nothing and leaves the ground as it was.
    if (side != BlockAnchor::Left && side != BlockAnchor::Right) return;
    const bool isLeft = side == BlockAnchor::Left;
    if (PlacePiece(isLeft ? "puzzle_board_slope_l" : "puzzle_board_slope_r", GetTilePos(cell))) {
        mGround[IndexOf(cell)] = isLeft ? FlowCell::SlopeLeft : FlowCell::SlopeRight;
    }
}

// An unseen column that hangs from the cell, so that no waiting block slips under a closed one.
void PuzzleTileGrid::SetPillarTile(Cell cell) {
    constexpr float kWidth = 0.96f;
    const auto length = static_cast<float>(mHeight);
    SceneObject& pillar = SceneObject::Create("pillar", mWalls.Get());
    // The collider is as long as the grid is high, whatever row it starts in. With a height of 9
    // it measures 8.96 cells, and its centre lies 8 tile radii below the cell. From any row but
    // the first it therefore reaches past the last row, where blocks wait.
    pillar.SetWorldPosition(GetTilePos(cell) - Vec2{0, (length - 1) * kTileRadius});
    pillar.Add<BoxCollider>(Vec2{kWidth, length - 1 + kWidth} * kCellSize);
    // Only cells of the grid are marked, from the pillar's own down to the last row. `cell` is a
    // copy, so it can serve as the counter.
    for (; cell.y < mHeight; ++cell.y) mGround[IndexOf(cell)] = FlowCell::Fixed;
}

void PuzzleTileGrid::SetLayoutCollider() {
    const Vec2 size = Vec2{static_cast<float>(mWidth), static_cast<float>(mHeight)} * kCellSize;
    // The rectangle is centred on the origin: a board 9 cells wide gets its sides 4.5 cells to the
    // left and right of it.
    AddBoardWalls(SceneObject::Create("roof_and_sides", mWalls.Get()), Rect::Around({}, size));
}

void PuzzleTileGrid::SetTriggerTile(Cell cell) {
    SceneObject* trigger = PlacePiece("puzzle_board_trigger", GetTilePos(cell));
    if (!trigger) return;
    const int group = CurrentLevel().GetTriggerGroup(IndexOf(cell));
    int phaseNum = 0;
    for (const auto& phase : CurrentLevel().phases) {
        const auto* record = dynamic_cast<const TriggerLevelPhase*>(phase.get());
        // The first phase that uses the group wins. If phases with the steps 2 and 4 both name it,
        // the trigger gets 2; if none does, it gets 0.
        if (phaseNum == 0 && record && record->triggerGroup == group) phaseNum = record->stepID;
    }
    // A piece from the pool may already carry the component from earlier use, so it is added only
    // where it is missing.
    trigger->GetOrAdd<PuzzleTileTrigger>().Initialize(phaseNum);
    mTriggers.emplace(group, trigger);
}

void PuzzleTileGrid::SetActiveTriggerTile(int group) {
    for (const auto& [ownGroup, trigger] : mTriggers) trigger->SetActive(ownGroup == group);
}

void PuzzleTileGrid::CreateGoalCollectPost() {
    const Level& level = CurrentLevel();
    // Any one of three signs calls for posts: the level's own flag, a spawner that makes such
    // items, or an item in the centre layer. The last one counts only if the blocks have been laid
    // before this call.
    if (!level.existGoalCollectBlock && !SpawnsGoalItems(level) && std::ranges::none_of(CenterLayer(), IsGoalItem)) {
        return;
    }
    std::vector<int> cells = level.goalposts;
    for (int x = 0; level.goalposts.empty() && x < mWidth; ++x) cells.push_back(IndexOf({x, mHeight - 1}));
    for (const int index : cells) {
        const SceneObject* post =
            level.IsHole(index) ? nullptr : PlacePiece("puzzle_goal_icon", GetTilePos(CellOf(index)));
        if (!post) continue;
        // Each post starts at its own random point of the clip, so they don't all move in step.
        SetTimeForCurrentClip(post->FindBelow<Animator>(Inactive::Skip), Chance::Get().Looks().Range(0.0f, 1.0f));
    }
}

} // namespace game
