/*
 * Finds the bosses of a board, loads their entrance templates and plays an entrance. Show hides
 * the real piece and fills in the name and hits, HopIntoCells flies the large figure to where that
 * piece stands, and Arrive swaps the figure for the piece. mPiece ties these steps together: Show
 * sets it and Arrive empties it.
 */
#include "game/stage/popups/UIBossEntrance.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/puzzle/blocks/bosses/BossBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/BoardAndScreen.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/ui/util/ObjectHelpers.h"
#include "game/ui/widgets/UICustomLabel.h"

namespace game {
namespace {

constexpr int kLandingShake = 4;
constexpr float kHopSeconds = 0.36f;
constexpr float kHopHeight = 0.2f; ///< Of the way.

} // namespace

std::vector<BossOnStage> BossesOn(const PuzzleBoard& board) {
    std::vector<BossOnStage> bosses;
    for (const Ref<Tile>& tile : board.Grid().CenterLayer()) {
        auto* piece = dynamic_cast<BossBlock*>(tile.Get());
        // Several tiles can hold the same piece, so a boss is listed at the first of them and
        // skipped at the others.
        if (!piece || std::ranges::count(bosses, Ref<BossBlock>(piece), &BossOnStage::piece) > 0) continue;
        bosses.push_back({piece->TileData().index, piece->HitsLeft(), piece});
    }
    std::ranges::stable_sort(bosses, {}, [](const BossOnStage& boss) { return boss.piece->GetPosition().x; });
    return bosses;
}

std::vector<Asset<Prefab>> LoadEntrances(const Level& level) {
    std::vector<Asset<Prefab>> entrances;
    const LevelLayer* layer = level.GetTileLayer(TileLayer::Center);
    if (!layer) return entrances;
    for (const auto& tile : *layer) {
        const RowRef<BlockData> block = GetBlockData(tile.get());
        if (block && IsBossBlock(*block)) entrances.push_back(UIUtils::LoadAlramBossCharacter(block->index));
    }
    // Loads that gave null are dropped, so the answer can be shorter than the number of bosses and
    // does not match them by index.
    std::erase(entrances, nullptr);
    return entrances;
}

DESCRIBE(UIBossEntrance) {
    FIELD(mMotion);
    FIELD(mFigure);
    FIELD(mPicture);
    FIELD(mShadow);
    FIELD(mName);
    FIELD(mBadge);
    FIELD(mHits);
    FIELD(mGrowth);
    FIELD(mVoice);
    OPERATION(Land);
}

void UIBossEntrance::Show(const BossOnStage& boss) {
    mShadow->SetTexture(mPicture->GetTexture());
    mShadow->SetSize(mPicture->Size());
    if (const RowRef<BlockData> row = BlockTables::GetBlockData(boss.blockID)) mName->SetStringKey(row->name);
    mBadge->SetActive(boss.hits > 0);
    mHits->SetText(std::to_string(boss.hits));
    mPiece = boss.piece;
    if (mPiece) mPiece->ShowFigure(false);
}

void UIBossEntrance::Land() {
    SoundManager::PlaySound(mVoice);
    PuzzleCamera::DOCameraShake(kLandingShake);
}

void UIBossEntrance::HopIntoCells() {
    mMotion->SetBool("leaving", true);
    // The piece lives in board space and the figure in that of the UI, hence the conversion.
    // Without a piece the figure's own place is the goal, so the distance and the height of the
    // hop are 0.
    const Vec2 home = mPiece ? PuzzleBoardToUIScreenPoint(mPiece->GetPosition()) : mFigure->WorldPosition();
    const float height = kHopHeight * Distance(mFigure->WorldPosition(), home);
    TweenJump(*mFigure, home, height, kHopSeconds, Space::World).With(motion::kFly.curve);
    // Shrinks the figure to the size of the piece by cancelling both its growth and the scale of
    // this object. With a growth of 2 and a scale of 0.6 the target is 1 / 1.2, about 0.83.
    TweenScale(*mFigure, Vec2{1, 1} / (mGrowth * Object().Scale().x), kHopSeconds).Then([this] { Arrive(); });
}

void UIBossEntrance::Arrive() {
    mFigure->SetActive(false);
    // Emptied as it is taken, so the call from OnDeactivated does nothing more to the piece after
    // a finished hop. If the entrance goes away before that, the same call brings the hidden piece
    // back.
    if (BossBlock* piece = std::exchange(mPiece, nullptr).Get()) piece->ShowFigure(true);
}

} // namespace game
