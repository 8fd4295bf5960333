/*
 * Carries one booster from choice to strike as a small state machine. `Choose` takes a tool,
 * `Update` waits for a resting board and then has it handle the aiming, and a tap comes back
 * through `OnInput`, which starts the routine of that tool. Each routine lets `WindUp` show the
 * tool before it resolves its booster, and `Finish` makes the machine idle again. `mStep` guards
 * the whole path, so no second tool can be chosen during a strike.
 */
#include "simulator/Casting.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/BombBooster.h"
#include "game/puzzle/board/boosters/DartBooster.h"
#include "game/puzzle/board/boosters/ReplaceBooster.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/view/BoosterHighlight.h"
#include "simulator/Round.h"

namespace simulator {

/// What shows a tool, and the seconds into that at which its booster is let loose.
struct ToolEffect {
    int index;
    float seconds;
};

namespace {

constexpr ToolEffect kHammerBlow{119251, 0.2f};
constexpr ToolEffect kBombDrop{119252, 0.35f};
constexpr ToolEffect kBrushStroke{119253, 0.25f};

constexpr int kThreeByThree = 6003;
constexpr int kRowBlock = 201;
constexpr int kColumnBlock = 202;
constexpr int kBombBlock = 203;

} // namespace

std::optional<Tool> Casting::ToolInHand() const {
    return mStep == Step::Chosen || mStep == Step::Aiming ? std::optional(mTool) : std::nullopt;
}

void Casting::Choose(Tool tool) {
    if (mStep == Step::Striking || !mRound.TakesMoves()) return;
    if (ToolInHand() == tool) return Stop();
    mTool = tool;
    // A change of tool while aiming starts the aim afresh, with a new input start time, instead of
    // waiting for the board to rest again.
    if (mStep == Step::Aiming) BeginAiming();
    else mStep = Step::Chosen;
}

void Casting::Stop() {
    // A tool that is merely chosen has neither dimmed the board nor asked for its input, so there
    // is nothing to undo.
    if (mStep == Step::Aiming) {
        mRound.Board().DrawDarkScreen(false);
        OnBoosterInputMode(mRound.Board(), nullptr);
    }
    StopAllRoutines();
    mStep = Step::Idle;
}

void Casting::Update() {
    if (!ToolInHand()) return;
    PuzzleBoard& board = mRound.Board();
    // This comes before the input, so a round that stops taking moves puts the tool down before
    // another tap is handled.
    if (!mRound.TakesMoves()) Stop();
    else if (mStep == Step::Aiming) board.HandleBoosterInput(*this);
    else if (board.IsResting() && !board.IsStageEnd()) BeginAiming();
}

void Casting::BeginAiming() {
    mStep = Step::Aiming;
    mInputStartTime = Clock::Get().Now(Time::Game);
    mRound.Board().DrawDarkScreen(true);
    SetBoosterHighlightAllTile(mRound.Board(), false);
    OnBoosterInputMode(mRound.Board(), this);
}

bool Casting::InputAvaliave(const Tile& tile) const {
    const PuzzleBoard& board = mRound.Board();
    if (!board.Grid().IsInPlay(tile.GetPosition())) return false;
    if (mTool == Tool::Brush) return tile.GetBlockType() == BlockType::Normal && !tile.IsExistUpperTile();
    return tile.HasFlag(TileFlags::Destructable) && tile.IsSkillExplode();
}

void Casting::OnInput(Tile& tile) {
    // A refused tile leaves the step at aiming, so the player can tap another. What isn't the
    // hammer here is the brush, as the bomb asks for a position instead.
    if (!InputAvaliave(tile)) tile.PlayAnimation(BlockAnimType::Nudge);
    else StartRoutine(mTool == Tool::Hammer ? SwingHammer(tile) : PaintSpecial(tile));
}

void Casting::OnInput(Vec2 worldPosition) {
    const PuzzleTileGrid& grid = mRound.Board().Grid();
    const Vec2 middle = grid.GetTilePos(grid.NearestCell(worldPosition));
    if (grid.IsInPlay(middle)) StartRoutine(DropBomb(middle));
}

Routine Casting::SwingHammer(Ref<Tile> tile) {
    DartBooster booster;
    booster.SetResolveData(mRound.Board(), {tile}, {}, 1, 0);
    co_await WindUp(kHammerBlow, tile->GetPosition(), booster.Targets());
    booster.Resolve(mRound.Board(), 1, [this] { Finish(); });
}

Routine Casting::DropBomb(Vec2 position) {
    BombBooster booster;
    booster.SetResolveData(mRound.Board(), std::array{position}, kThreeByThree, 0);
    // `mStep` is still at aiming here, so after a drop that would hit nothing the player can
    // simply aim again.
    if (booster.Targets().empty()) co_return;
    co_await WindUp(kBombDrop, position, booster.Targets());
    booster.Resolve(mRound.Board(), 1, [this] { Finish(); });
}

Routine Casting::PaintSpecial(Ref<Tile> tile) {
    ReplaceBooster booster;
    booster.SetResolveData(mRound.Board(), {.actionId = {kRowBlock, kColumnBlock, kBombBlock}, .tiles = {tile}}, 0);
    co_await WindUp(kBrushStroke, tile->GetPosition(), booster.Targets());
    booster.Resolve(mRound.Board(), [this] { Finish(); });
}

/// Only the targets stay lit while the tool comes.
Routine Casting::WindUp(ToolEffect effect, Vec2 position, TileList targets) {
    PuzzleBoard& board = mRound.Board();
    // From here `ToolInHand` is empty: `Update` does nothing and `Choose` is deaf until `Finish`,
    // so a round that stops taking moves doesn't cut the strike short.
    mStep = Step::Striking;
    OnBoosterInputMode(board, nullptr);
    for (const Ref<Tile> target : targets) {
        target->ExplodeLocked();
        target->SetHighlight(true);
    }
    board.PlayTileEffect(effect.index, {.position = position});
    co_await Seconds(effect.seconds);
    board.DrawDarkScreen(false);
}

void Casting::Finish() {
    mStep = Step::Idle;
    OnBoosterActionMode(mRound.Board(), false);
}

} // namespace simulator
