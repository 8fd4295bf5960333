/*
 * Turns the primary touch into taps, long presses and booster aims. HandleInput sorts a touch into
 * press, hold or release: OnPress picks the tile and squeezes its group, and OnRelease hands the
 * tile to Tap if the finger lifts over the same one. A finger that stays too long asks for the
 * explosion preview instead. mDragTile and mPressedTiles carry the press from frame to frame, and
 * LetGoOfPressedTiles clears both. HandleBoosterInput is a path of its own that starts no tap.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "engine/device/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Layers.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/SkillCastingInput.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/match/BoardMatch.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {
namespace {

constexpr float kSecondsBetweenSuggestions = 1;
/// A press of exactly half a second is still a tap.
constexpr float kLongPressSeconds = 0.5f + kTickSeconds;
/// A finger in the gap between four blocks still means one of them.
constexpr float kFingerRadius = 0.2f * kCellSize;

/// A touch that the system has taken away, as for an incoming call, doesn't count as let go.
bool IsLetGo(const Touch& touch) {
    return touch.ended && std::ranges::none_of(Input::Get().Events(), [&touch](const InputEvent& event) {
               return event.kind == InputEvent::Kind::Cancel && event.touch == touch.id;
           });
}

bool CanBePressed(const Tile& tile) {
    return tile.Object().Tag() == kTileTag && tile.LayerType() > TileLayer::Lowest && tile.IsMatchCheck() &&
           tile.IsMoveable() && tile.Board().Grid().IsInPlay(tile.GetPosition());
}

/// A frozen block can't give way to the finger, so what encases it answers.
void ShakeIce(Tile* touched) {
    // The touch may have hit the casing, so the frozen block is sought in the centre layer of the
    // same cell.
    const Tile* block = touched ? touched->Board().Grid().FindLyingIn(TileLayer::Center, touched->GetCell()) : nullptr;
    if (!block || !block->HasFlag(TileFlags::Freezen)) return;
    touched->PlayAnimation(BlockAnimType::Nudge);
    SoundManager::PlaySound(kRefuseSound);
}

} // namespace

void PuzzleBoard::HandleInput() {
    const Touch* touch = Input::Get().PrimaryTouch();
    // Done before the early return, so that no block stays pressed in when the board gets busy or
    // the finger vanishes.
    if (!touch || !CurrentlyHandleInput()) LetGoOfPressedTiles();
    if (!CurrentlyHandleInput()) return;

    if (Clock::Get().Reached(mNextSuggestion)) {
        mNextSuggestion = Clock::Get().After(kSecondsBetweenSuggestions, Time::Game);
        mSuggest->StartSuggestedMatch();
    }
    if (!touch) return;
    // ExplodeRangePreview compares this with the current frame to learn whether the finger is
    // still down. The frames of press and release leave it as it was.
    if (!touch->began && !touch->ended) mFingerRestedAt = Clock::Get().Frame();
    if (touch->began) {
        OnPress(*touch);
    } else if (touch->ended) {
        OnRelease(*touch);
    } else if (mDragTile && Clock::Get().Reached(mLongPress)) {
        ShowExplodeRange(mDragTile);
        // Clears mDragTile, so this branch runs once per press, and the release that follows is no
        // tap.
        LetGoOfPressedTiles();
    }
}

void PuzzleBoard::OnPress(const Touch& touch) {
    LetGoOfPressedTiles();
    mDragTile = touch.beganOverUI ? nullptr : GetTouchDragableTile(touch.position);
    if (!mDragTile) {
        if (!touch.beganOverUI) ShakeIce(GetTouchGridTile(touch.position));
        return;
    }
    mLongPress = Clock::Get().After(kLongPressSeconds, Time::Game);

    // The whole group gives way, so the player sees what would pop before letting go.
    mSuggest->MarkPossibleSwaps();
    // A tile without a group is pressed alone.
    const SuggestMatch* group = mSuggest->FindPossibleBlockMatch(*mDragTile);
    mPressedTiles = group ? TileList(group->matchTiles.begin(), group->matchTiles.end()) : TileList{mDragTile};
    for (const Ref<Tile> tile : mPressedTiles) tile->PlayAnimation(BlockAnimType::Pressed);
}

void PuzzleBoard::OnRelease(const Touch& touch) {
    // Read first, because LetGoOfPressedTiles clears mDragTile.
    Tile* pressed = mDragTile.Get();
    LetGoOfPressedTiles();
    if (!pressed || !IsLetGo(touch) || pressed != GetTouchDragableTile(touch.position)) return;
    Tap(*pressed);
    UIEvent::Invoke<EventStageHandleInputTouch>();
}

// The taps of fingers and the moves of bots both end here.
bool PuzzleBoard::Tap(Tile& tile) {
    // The first case that fits wins: a combo, then a tile that explodes when selected, then a
    // match, which costs a move. Otherwise the tile shakes, and false tells a caller such as
    // MakeMove that nothing came of it.
    if (StartCombo(tile)) return true;
    if (tile.IsSelectExplode()) {
        tile.SetHighlight(true);
        HandleSelected(tile);
        return true;
    }
    if (std::optional<BoardMatch> match = DetectMatch(&tile)) {
        StartRoutine(HandleMatches(std::move(*match), Mover::Player, Cost::Move));
        return true;
    }
    tile.PlayAnimation(BlockAnimType::Nudge);
    SoundManager::PlaySound(kRefuseSound);
    return false;
}

void PuzzleBoard::LetGoOfPressedTiles() {
    for (const Ref<Tile> tile : mPressedTiles) {
        if (tile) tile->PlayAnimation(BlockAnimType::Unpressed);
    }
    mPressedTiles.clear();
    mDragTile = nullptr;
}

Tile* PuzzleBoard::GetTouchDragableTile(Vec2 screenPoint) const {
    const PuzzleCamera* camera = PuzzleCamera::Instance();
    if (!camera) return nullptr;
    const Vec2 point = camera->ScreenToWorld(screenPoint);
    std::vector<Collider*> hits = PuzzleCamera::PuzzleRaycastAll(screenPoint);
    // Also true when the ray has hit nothing, so a finger in a gap falls back to a circle around
    // it.
    if (std::ranges::all_of(hits, &Collider::IsSensor)) {
        Physics::Get().OverlapCircle(point, kFingerRadius, kPuzzleBlockLayer, hits);
    }

    const auto rank = [point](const Tile& tile) {
        // Pairs compare the layer first, then the negated distance: on one layer, a tile 0.1 away
        // (-0.1) beats one 0.3 away (-0.3).
        return std::pair(tile.LayerType(), -Distance(tile.GetPosition(), point));
    };
    Tile* best = nullptr;
    for (const Collider* hit : hits) {
        Tile* tile = GetAvailableTile(hit->Object().Find<Tile>());
        if (tile && CanBePressed(*tile) && (!best || rank(*tile) >= rank(*best))) best = tile;
    }
    return best;
}

// Unlike GetTouchDragableTile, this takes the topmost tile in play whether or not it can be
// pressed, and it needs a direct hit.
Tile* PuzzleBoard::GetTouchGridTile(Vec2 screenPoint) const {
    Tile* top = nullptr;
    for (const Collider* hit : PuzzleCamera::PuzzleRaycastAll(screenPoint)) {
        Tile* tile = GetAvailableTile(hit->Object().Find<Tile>());
        if (tile && mGrid->IsInPlay(tile->GetPosition()) && (!top || tile->LayerType() > top->LayerType())) top = tile;
    }
    return top;
}

Tile* PuzzleBoard::GetBoosterTouchTile(Vec2 screenPoint) const {
    Tile* tile = GetTouchGridTile(screenPoint);
    return tile ? tile->GetExistUpperTileForBooster(Tile::Cover::Highest) : nullptr;
}

void PuzzleBoard::HandleBoosterInput(SkillCastingInput& booster) {
    LetGoOfPressedTiles();
    const Touch* touch = Input::Get().PrimaryTouch();
    // The release of the tap that has chosen the booster doesn't aim it.
    if (!touch || !IsLetGo(*touch) || booster.InputStartTime() >= Clock::Get().Now(Time::Game)) return;

    const PuzzleCamera* camera = PuzzleCamera::Instance();
    if (camera && booster.WantsPosition()) {
        const Vec2 point = camera->ScreenToWorld(touch->position);
        // The nearest cell only tells whether the aim is on the board; the booster gets the exact
        // point.
        if (mGrid->IsInside(mGrid->NearestCell(point))) booster.OnInput(point);
    } else if (Tile* tile = GetBoosterTouchTile(touch->position)) {
        booster.OnInput(*tile);
    }
}

} // namespace game
