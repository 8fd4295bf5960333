/*
 * Runs the window that stands over the board while a skill is aimed. `SelectPreview` starts a
 * routine that keeps the sights and the hint on the target, and each new target replaces the last.
 * The window ends in one of two ways: `OnClose` drops the cancel callback, `OnCancel` runs it.
 * `mBoardView` also marks the window as in use: it is filled on activation, and once `Restore` has
 * emptied it, further cancels and closes do nothing.
 */
#include "game/stage/skills/UIStageInputLock.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/skills/SkillTargets.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

constexpr int kSelectPreviewFx = 129932;
constexpr int kPutBackSound = 22702;
/// Before the lit pieces and the sights.
constexpr int kHintOrder = 263;

// UI units.
constexpr float kHintMargin = 20;
constexpr float kHintHeight = 100;
constexpr float kHintHeightOfEachCell = 80;

/// In cells.
float SizeOf(const EventSkillData& target) {
    const Tile* tile = TileOf(target);
    return tile && tile->GetBlockSubType() == BlockSubType::Generator ? 2 : 1;
}

PuzzleBoard* CurrentBoard() {
    return PuzzleStageManager::Instance()->CurrentPhaseBoard();
}

} // namespace

DESCRIBE(UIStageInputLock) {
    FIELD(mShown);
    FIELD(mDescriptionLabels);
    FIELD(mItemIcon);
    FIELD(mClickExplain);
    FIELD(mClickExplainPanel);
    FIELD(mFxRoot);
    OPERATION(OnCancel);
}

void UIStageInputLock::OnCreated() {
    UIBasePopup::OnCreated();
    EffectManager::Instance()->AddPool(kSelectPreviewFx, mFxRoot.Get());
    // Both events are listened to from creation on, not from each activation, so `OnCancel` must
    // cope with a call while nothing is aimed.
    UIEvent::AddEvent<EventSkillCancel, &UIStageInputLock::OnCancel>(*this);
    UIEvent::AddEvent<EventPhaseTransStart, &UIStageInputLock::OnCancel>(*this);
}

void UIStageInputLock::OnActivated() {
    UIBasePopup::OnActivated();
    mShown->SetActive(true);
    mBoardView.emplace();
}

void UIStageInputLock::SetData(const SkillWappingTable& skill) {
    const RowRef<ItemTable> item = GameTableManager::Instance()->GetItemTable(skill.table->index);
    mDescriptionLabels->SetText(item ? std::string(TextTables::GetText(item->desc)) : "");
    if (item) mItemIcon->SetSprite(item->icon);
    mClickExplainPanel->SetOrder(kHintOrder);
    mClickExplain->Object().SetActive(false);
}

void UIStageInputLock::SelectPreview(const EventSkillData& target) {
    // Ends the `Follow` of the previous target; otherwise two routines would pull the hint to
    // different places.
    StopAllRoutines();
    PuzzlePoolExtension::ReturnOrDestroy(mPreviewEffect);
    mPreviewEffect = EffectManager::Instance()->GetPoolOrInstanceObject(kSelectPreviewFx, mFxRoot.Get());
    mClickExplain->Object().SetActive(true);
    StartRoutine(Follow(target));
}

// The target is taken by value, because the routine outlives the call that started it. The board
// is asked for again in each round, and the routine ends when there is none.
Routine UIStageInputLock::Follow(EventSkillData target) {
    while (const PuzzleBoard* board = CurrentBoard()) {
        const Vec2 point = AimPointOf(*board, target);
        if (mPreviewEffect) {
            mPreviewEffect->SetWorldPosition(point);
            mPreviewEffect->SetScale(SizeOf(target));
        }
        ExplainMove(point, SizeOf(target));
        co_await EndOfFrame();
    }
}

void UIStageInputLock::ExplainMove(Vec2 target, float size) {
    SceneObject& hint = mClickExplain->Object();
    // Set in world space first, so that `Position()` below gives the same point in UI units.
    hint.SetWorldPosition(target);
    const float room = mClickExplainPanel->ClipRegion().Size().x - mClickExplain->LocalBounds().Size().x;
    // Keeps the hint inside the panel. With a panel 720 wide and a hint of 300, room is 420 and
    // reach 190, so a hint at 250 moves to 190. A hint wider than the panel gets reach 0 and stays
    // in the middle.
    const float reach = std::max(room / 2 - kHintMargin, 0.0f);
    // A target of size 1 has the hint 100 above it, one of size 2 has it 160 above.
    const float height = size > 1 ? size * kHintHeightOfEachCell : kHintHeight;
    hint.SetPosition({std::clamp(hint.Position().x, -reach, reach), hint.Position().y + height});
}

void UIStageInputLock::OnCancel() {
    if (!mBoardView) return;
    // Taken out before `OnClose`, which empties the member, and run last, when the window has
    // already given the screen back.
    const Callback cancel = std::exchange(mCancelCallback, {});
    SoundManager::PlaySound(kPutBackSound);
    OnClose();
    // The board takes the dusk over, and lets it clear.
    if (PuzzleBoard* board = CurrentBoard())
        board->PlayTileEffect(FxPools::DarkLiftFx, {.position = PuzzleCamera::GetPosition()});
    if (cancel) cancel();
}

void UIStageInputLock::OnClose() {
    if (!mBoardView) return;
    // A regular close must not count as a cancel, neither here nor later in `OnDeactivated`.
    mCancelCallback = {};
    Restore();
    mShown->SetActive(false);
    // Must follow `Restore`, which stops all routines and would stop this one too.
    StartRoutine(CloseNextFrame());
}

Routine UIStageInputLock::CloseNextFrame() {
    co_await NextFrame();
    Close();
}

// Runs twice on a normal close, from `OnClose` and again from `OnDeactivated`. The exchange leaves
// no effect to return a second time.
void UIStageInputLock::Restore() {
    StopAllRoutines();
    PuzzlePoolExtension::ReturnOrDestroy(std::exchange(mPreviewEffect, nullptr));
    mBoardView.reset();
}

void UIStageInputLock::OnDeactivated() {
    UIBasePopup::OnDeactivated();
    Restore();
    // Still filled only if the window went away without `OnClose` or `OnCancel`; the aiming is
    // then cancelled from here.
    const Callback cancel = std::exchange(mCancelCallback, {});
    if (cancel && MayMakeManagers()) cancel();
}

void UIStageInputLock::OnApplicationPause() {
    if (mBoardView) UIEvent::SendSkillCancel();
}

} // namespace game
