/*
 * Counts a goal down in step with the pieces that fly to it, while the rules may be ahead.
 * `UpdateGoal` notes what the rules still want, and `Fetch` launches a piece and counts it in
 * `mInFlight` until it lands. `LateUpdate` joins both into the number shown and swaps it for a
 * check at 0.
 */
#include "app/stages/GoalCounter.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/BlockRows.h"

namespace app {
namespace {

constexpr int kArrivalSound = 700;
constexpr int kCompleteSound = 10019;
constexpr float kSecondsApart = 0.035f;

} // namespace

DESCRIBE(GoalCounter) {
    FIELD(mIcon);
    FIELD(mCount);
    FIELD(mCheck);
}

void GoalCounter::Show(const CollectBlockGoal& goal) {
    mGoal = goal;
    mShown = mWanted = goal.totalCount;
    mIcon->SetSprite(GameTableManager::GetData<BlockData>(goal.collect)->icon);
    mCount->SetText(std::to_string(mShown));
}

void GoalCounter::UpdateGoal(const GameState& state) {
    mWanted = mGoal.totalCount - state.GetCollectBlockAmount(mGoal);
}

bool GoalCounter::Fetch(Vec2 from, SceneObject& parent) {
    if (mInFlight >= mShown) return false;
    Picture& piece = *Instantiate<Picture>("stages/flying_piece", &parent);
    piece.SetSprite(mIcon->GetSprite());
    piece.Object().SetWorldPosition(from);
    Sequence(piece.Object())
        .Wait(kSecondsApart * static_cast<float>(mInFlight++))
        .Append(motion::FlyTo(piece.Object(), mIcon->Object()))
        .Call([counter = Ref<GoalCounter>(*this), &piece] {
            piece.Object().Destroy();
            if (!counter) return;
            --counter->mInFlight;
            SoundManager::PlaySound(kArrivalSound);
        });
    return true;
}

void GoalCounter::LateUpdate() {
    // Of 10 wanted, 3 just collected leave 7, and with 3 in flight the label still says 10; each
    // landing takes off one. A surplus counts as 0, lest it cancel pieces still flying, and the
    // upper bound keeps the number from rising.
    const int left = std::clamp(std::max(mWanted, 0) + mInFlight, 0, mShown);
    if (std::exchange(mShown, left) == left) return;
    mCount->SetText(std::to_string(left));
    if (left > 0) return;
    mCount->Object().SetActive(false);
    mCheck->SetActive(true);
    motion::Swell(*mCheck);
    SoundManager::PlaySound(kCompleteSound);
}

} // namespace app
