/*
 * Runs the life of a coloured block: its explosion, its hint and its event mark. Explode gathers
 * the tiles that the blast reaches and hands the list back to the caller, while the visible pop is
 * left to a separate effect object. Hints are only stored when they arrive; BeforeDraw turns the
 * stored state into a sprite and a scale for each frame. The event mark counts as present while
 * its id is above 0.
 */
#include "game/puzzle/board/tiles/ColorBlock.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/motion/Animator.h"
#include "engine/render/Sprite.h"
#include "game/frame/Collections.h"
#include "game/frame/Motion.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/PoppingBlock.h"

namespace game {
namespace {

constexpr int kEventMarkCompletedFx = 119899;
constexpr float kDropSeconds = 2;
constexpr float kEventMarkFadeSeconds = 0.66f;

/// All hints breathe together, however often they are looked for anew.
float HintScaleNow() {
    // The share comes from the clock and not from a start time, so blocks hinted at different
    // moments stay in step. Were a breath 2 seconds long, second 5 would give 2.5 breaths and a
    // share of 0.5.
    const auto share = static_cast<float>(std::fmod(Clock::Get().Now(Time::Game) / motion::kHint.seconds, 1));
    return Lerp(1.0f, motion::kHintScale, motion::kHint.curve.At(share));
}

} // namespace

DESCRIBE(ColorBlock) {
    FIELD(mPatch);
    FIELD(mEventSprite).Optional();
    FIELD(mSuggestEffect).Optional();
    FIELD(mOpenPatch);
    FIELD(mSqueezedPatch);
    FIELD(mPopSprite);
    FIELD(mCrumbs);
}

void ColorBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    mExecuteMatchExplode = false;
    mPopDelay = 0;
    OnSuggestSimbol(nullptr);
    OnDisableCollectEvent();
    Tile::Create(board, birth);
}

void ColorBlock::DoDestroy(Exit exit, Scoring scoring) {
    ReportDestroyed();
    Tile::DoDestroy(exit, scoring);
}

void ColorBlock::OnFalling() {
    // A second call within the time neither restarts nor lengthens it.
    if (HasFlag(TileFlags::DropSpawning)) return;
    AddFlag(TileFlags::DropSpawning);
    CallLater(*this, kDropSeconds, Time::Game, [this] { RemoveFlag(TileFlags::DropSpawning); });
}

TileList ColorBlock::Explode(Cause cause) {
    TileList reached = Tile::Explode(cause);
    // The exchange stands first so that the one-time order is used up even when the cause is a
    // match; the other way round it would survive into a later explosion.
    const bool hitsNeighbours = std::exchange(mExecuteMatchExplode, false) || cause == Cause::Match;
    // Under a cover the block does not list itself and spares its neighbours, but the overlap
    // search below still runs.
    if (!IsExistUpperTile()) {
        reached.emplace_back(*this);
        if (hitsNeighbours) ExplodeNearTiles(reached);
    }
    ExplodeOverlapTiles(reached);
    OnCompletedCollectEvent();
    return reached;
}

void ColorBlock::ExplodeOverlapTiles(TileList& reached) {
    if (GetColor() == BlockColor::None) return;
    for (const Ref<Tile> tile : OverlapBlockCollector::GetOverlapExplodeTiles(Board(), GetColor(), GetPosition())) {
        // A cover that can move gives no protection. The search for neighbours may have found the
        // same tile already, hence the check for duplicates.
        const Tile* cover = tile->GetExistUpperTile();
        if (!cover || cover->IsMoveable()) AddIfNotContains(reached, tile);
    }
}

void ColorBlock::ExplodeLocked() {
    // Plays again on a repeated call, whereas the base stops at its flag.
    PlayAnimation(BlockAnimType::Locked);
    Tile::ExplodeLocked();
}

void ColorBlock::PlaySpawn(Fx fx) {
    PlayAnimation(BlockAnimType::Spawn);
    Tile::PlaySpawn(fx);
}

void ColorBlock::ShowExplosionFx() {
    const SceneObject* effect = PlayExplosionEffect();
    // The effect gets copies of the look, with the scale of the patch's parent, so the picture
    // matches the block at the moment it goes. An effect without a PoppingBlock just plays.
    if (auto* popping = effect ? effect->Find<PoppingBlock>() : nullptr) {
        popping->Begin({.sprite = mPopSprite,
                        .crumbs = mCrumbs,
                        .scale = mPatch->Object().Parent()->Scale(),
                        .order = mPatch->Order(),
                        .delay = mPopDelay});
    }
}

void ColorBlock::OnSuggestSimbol(const RowRef<BlockMatchData>& matchData) {
    // A swap hint lights the effect and leaves the patch's hint alone, so both can show at once.
    // Null clears both.
    if (matchData && matchData->type == BlockMatchType::Swap) mSpecialSuggest = true;
    else mHint = matchData;
    if (!matchData) mSpecialSuggest = false;
}

void ColorBlock::BeforeDraw() {
    ShowPatch();
    if (mSuggestEffect) mSuggestEffect->SetActive(mSpecialSuggest);
}

void ColorBlock::ShowPatch() {
    // The sprite is looked up only when the hint differs from the one last shown, not in each
    // frame. Its name joins icon and colour: an icon "x" on a colour named Red would give "x_red".
    if (mHint && std::exchange(mShownHint, mHint) != mHint) {
        mHintPatch = ResourcesManager::GetBlockSprite(mHint->icon + '_' + ToLowerAscii(EnumName(GetColor())));
    }
    const Animator* animator = GetAnimator();
    const bool isSqueezed = animator && animator->IsIn("Pressed");
    const bool hints = mHint && mHintPatch && !isSqueezed;
    // A pressed block shows the squeezed patch even while it has a hint. A hint whose sprite was
    // not found falls back to the open patch.
    mPatch->SetSprite(hints ? mHintPatch : isSqueezed ? mSqueezedPatch : mOpenPatch);
    mPatch->Object().SetScale(hints ? HintScaleNow() : 1);
}

void ColorBlock::OnEnableCollectEvent(int eventId, std::string_view spriteName) {
    // Leaving before the id is set keeps a block without this sprite from holding a valid event,
    // which OnCompletedCollectEvent relies on when it reads the sprite's position.
    if (!mEventSprite) return;
    mCollectEventId = eventId;
    mEventSprite->Object().SetActive(true);
    if (auto sprite = ResourcesManager::GetBlockSprite(spriteName)) mEventSprite->SetSprite(std::move(sprite));
    mEventSprite->SetAlpha(0);
    TweenFade(*mEventSprite, 1, kEventMarkFadeSeconds).Exclusive();
}

void ColorBlock::OnDisableCollectEvent() {
    mCollectEventId = 0;
    if (mEventSprite) mEventSprite->Object().SetActive(false);
}

void ColorBlock::OnCompletedCollectEvent() {
    if (!IsValidCollectEvent()) return;
    // After the stage's end the mark vanishes without being counted. Clearing it in either case
    // keeps a later explosion from counting it twice.
    if (!Board().IsStageEnd()) {
        Board().CurrentWorld().OnEventMarkCompleted();
        Board().PlayTileEffect(kEventMarkCompletedFx, {.position = mEventSprite->Object().WorldPosition()});
    }
    OnDisableCollectEvent();
}

} // namespace game
