/*
 * Carries a skill's strike from the dimmed music to the refilled board. OnEnter puts the stage in
 * ActionMode and starts the Strike routine, which has the derived class work out its aim, plays up
 * to three windows in turn and then lets the derived class hit. The board's report that it is
 * refilled ends the skill. OnExit undoes what OnEnter and the routine set up, whichever way the
 * state is left.
 */
#include "game/stage/skills/SkillAction.h"

#include "game/assets/SoundManager.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/skills/Skill.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/SkillTargets.h"
#include "game/stage/skills/shows/UISkillCastingWindow.h"
#include "game/stage/skills/shows/UISkillDirectingWindow.h"
#include "game/stage/skills/shows/UISkillTargetingWindow.h"
#include "game/tables/TableStore.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kMusicDuringShow = 0.3f;

// The places in a row's `directingGroup`.
constexpr int kCasting = 0;
constexpr int kDirecting = 1;
constexpr int kTargeting = 2;

/// Null if the skill has no such step, or the window can't open.
template <class Window> Window* OpenStep(const SkillDirectingGroupTable& staging, int step) {
    // With a group of {0, 7} the casting step is skipped for its 0, the directing step opens with
    // 7, and the targeting step is skipped because the group has no third place.
    if (!IsInOfRange(staging.directingGroup, step) || staging.directingGroup[step] < 1) return nullptr;
    return UIManager::Instance()->OpenModalWindow<Window>();
}

} // namespace

bool SkillAction::OnEnter() {
    if (!FsmState::OnEnter()) return false;
    PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    stage.OnChangedBoostMode(BoosterModeType::ActionMode);
    SoundManager::Instance()->SetBGMVolume(kMusicDuringShow);
    mRoutines.Start(Strike(stage.CurrentPhaseBoard()));
    return true;
}

bool SkillAction::OnExit() {
    mRoutines.StopAll();
    // This cuts off a report that the board may still owe: the callback given to Hit finds its
    // lifetime gone and doesn't call End.
    mStrike.Renew();
    LightUp({});
    SoundManager::Instance()->SetBGMVolume(1);
    PuzzleStageManager::Instance()->OnChangedBoostMode(BoosterModeType::ActionExit);
    return FsmState::OnExit();
}

Routine SkillAction::Strike(Ref<PuzzleBoard> board) {
    if (!board) co_return End();
    // A copy, which stays valid through the waits below.
    const SkillDirectingGroupTable staging = *TableStore::GetData<SkillDirectingGroupTable>(mSkill.Index());
    board->InitConsecutiveCascades();
    // This comes before the aim points and the lit tiles are worked out, because a derived class
    // may add input data here, and both are read from that data.
    InitOperationData(*board);
    const std::vector<EventSkillData>& inputs = SkillManager::Instance()->GetSkillInputData();
    const std::vector<Vec2> aimedAt = AimPointsOf(*board, inputs);
    LightUp(TilesAimedAt(*board, *mSkill.Row().table, inputs));

    if (auto* window = OpenStep<UISkillCastingWindow>(staging, kCasting)) {
        window->CreateCastingSkill(staging.directingGroup[kCasting]);
        co_await window->Play();
    }
    if (auto* window = OpenStep<UISkillDirectingWindow>(staging, kDirecting)) {
        window->SetSkillTabel(staging.directingGroup[kDirecting], aimedAt);
        co_await window->Play();
    }

    // The board may have gone during the waits, so it is checked again before each use that
    // follows one.
    if (!board) co_return End();
    // The pieces are settled before the targeting window opens, because the window is given their
    // positions.
    const TileList targets = PrepareHit(*board, staging.operationEffect);
    if (auto* window = OpenStep<UISkillTargetingWindow>(staging, kTargeting)) {
        window->SetSkillTabel(staging.directingGroup[kTargeting], staging.targetingSound, PositionsOf(targets));
        co_await window->Play();
    } else {
        // With no targeting window the music comes back now; otherwise it stays low until OnExit.
        SoundManager::Instance()->SetBGMVolume(1);
    }

    if (!board) co_return End();
    if (staging.operationSound > 0) SoundManager::PlaySound(staging.operationSound);
    Hit(*board, [this, strike = Ref<Lifetime>(mStrike)] {
        if (strike) End();
    });
}

void SkillAction::LightUp(TileList tiles) {
    // The old tiles are darkened before the new ones are lit, so a tile in both lists ends up lit.
    // Old tiles may have gone since, hence the check.
    for (const Ref<Tile> tile : std::exchange(mLitTiles, std::move(tiles))) {
        if (tile) tile->SetHighlight(false);
    }
    for (const Ref<Tile> tile : mLitTiles) tile->SetHighlight(true);
}

void SkillAction::End() {
    mSkill.ChangeState(SkillState::None);
}

} // namespace game
