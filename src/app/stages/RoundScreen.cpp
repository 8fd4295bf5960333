/*
 * Connects a running round with everything around the board. `Play` starts the round with this
 * screen as its view; the round's news then arrives through `InitLevel`, `SetLimit`, `SetScore`
 * and the goal methods, which pass it on to the labels, counters and bars. Stuck boards and the
 * end of the round are not announced but noticed by `LateUpdate`, which compares the round with
 * what was shown last. Pieces and hand share `FromBoardToScreen` to get from the board to the
 * interface.
 */
#include "app/stages/RoundScreen.h"

#include "app/stages/BoosterButtons.h"
#include "app/stages/GoalCounter.h"
#include "app/stages/Note.h"
#include "app/stages/PointingHand.h"
#include "app/stages/ResultCard.h"
#include "app/stages/StarBar.h"
#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Format.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/StageRows.h"

namespace app {
namespace {

constexpr int kFewMoves = 5;
constexpr int kFewMovesSound = 10304;
constexpr int kStageMusic = 50;
constexpr Color kPlum{0.294f, 0.204f, 0.314f};
constexpr Color kWarning{0.886f, 0.227f, 0.337f};

} // namespace

DESCRIBE(RoundScreen) {
    FIELD(mTitle);
    FIELD(mMovesWord);
    FIELD(mMoves);
    FIELD(mGoals);
    FIELD(mScore);
    FIELD(mBoosters);
    FIELD(mFlights);
    FIELD(mHand);
    FIELD(mNote);
    FIELD(mResult);
    OPERATION(Retry);
}

Result<> RoundScreen::Play(RoundPlan plan) {
    // The old round goes before the new one is tried, so it is gone even if `Start` fails.
    EndRound();
    Object().SetActive(true);
    const Result<Round*> round = Round::Start(std::move(plan), this);
    if (!round) return round.Why();
    mRound = **round;
    mBoosters->Serve(mRound->Boosters());

    const StageTableBase& stage = *mRound->CurrentStage();
    SoundManager::PlaySound(stage.bgmSound.empty() ? kStageMusic : stage.bgmSound.front());
    mHand->Guide(*mRound);
    return {};
}

void RoundScreen::LateUpdate() {
    if (!mRound) return;
    // Compares the count of the last frame with the present one: a rise from 1 to 2 shows the note
    // once, and a fall after a new start is merely stored.
    if (std::exchange(mShownRegens, mRound->RegenCount()) < mRound->RegenCount()) ShowStuckNote();
    // Acts on the change from running to ended. Once a restarted round runs again the flag falls
    // back, and its end shows the card anew.
    if (!std::exchange(mShowsResult, mRound->IsEndGame()) && mRound->IsEndGame()) ShowResult();
}

void RoundScreen::Retry() {
    // Needs a round. The card is not put away here but in `InitLevel`.
    mRound->Restart();
}

void RoundScreen::EndRound() {
    if (mRound) mRound->Object().Destroy();
}

void RoundScreen::InitLevel(const StageTableBase& stage, const StageMapTable&,
                            const std::vector<CollectBlockGoal*>& goals) {
    // A level file may belong to no stage.
    const int number = stage.index - kFirstNormalStage + 1;
    // The first normal stage gets number 1; an index below it gives 0 or less and is shown as "?".
    mTitle->SetText(
        Text::Format(GameTableManager::GetText(TextId::StageNumber), number > 0 ? std::to_string(number) : "?"));
    mMovesWord->SetText(
        GameTableManager::GetText(stage.limitType == LimitType::Time ? TextId::Seconds : TextId::Moves));
    mScore->Reset(stage.starScore);
    mResult->Hide();
    mNote->Hide();
    mFlights->DestroyChildren();
    mGoals->Object().DestroyChildren();
    // The grid holds nothing but these counters, which `UpdateGoals` and `CounterOf` rely on when
    // they ask each child for one.
    for (const CollectBlockGoal* goal : goals) Instantiate<GoalCounter>("stages/goal", &mGoals->Object())->Show(*goal);
    mGoals->Reposition();
}

void RoundScreen::SetLimit(int amount) {
    mMoves->SetText(std::to_string(amount));
    mMoves->SetColor(amount <= kFewMoves ? kWarning : kPlum);
    motion::Swell(mMoves->Object());
    // Sounds at exactly 5, while the warning colour stays from there down: 6 is plum, 5 red with
    // the sound, 4 red and silent.
    if (amount == kFewMoves) SoundManager::PlaySound(kFewMovesSound);
}

void RoundScreen::SetScore(int total) {
    mScore->CountTo(total);
}

bool RoundScreen::SetGoalElement(const Tile& tile) {
    // False if there is no round, no goal for the tile, no counter for that goal, or enough pieces
    // on their way already.
    const CollectBlockGoal* goal = mRound ? mRound->CurrentScore().TryGoalCollectable(tile) : nullptr;
    GoalCounter* counter = goal ? CounterOf(goal->collect) : nullptr;
    return counter && counter->Fetch(FromBoardToScreen(tile.Object().WorldPosition()), *mFlights);
}

void RoundScreen::UpdateGoals(const GameState& state) {
    for (const SceneObject& goal : mGoals->Object().Children()) goal.Get<GoalCounter>().UpdateGoal(state);
}

IGoalElement* RoundScreen::GetGoalElement(int collect) {
    return CounterOf(collect);
}

GoalCounter* RoundScreen::CounterOf(int collect) const {
    for (const SceneObject& goal : mGoals->Object().Children()) {
        // If two goals had the same block, the first counter would get all the pieces.
        if (GoalCounter& counter = goal.Get<GoalCounter>(); counter.Block() == collect) return &counter;
    }
    return nullptr;
}

void RoundScreen::ShowStuckNote() {
    mNote->Show(TextId::BoardIsStuck);
}

void RoundScreen::ShowResult() {
    mResult->Show(*mRound);
}

Vec2 FromBoardToScreen(Vec2 point) {
    // Board and interface have cameras of their own, and screen coordinates are the step they
    // share: the board's camera leads to them, the interface's camera leads on.
    return UIRoot::Get().GetCamera().ScreenToWorld(PuzzleCamera::Instance()->WorldToScreen(point));
}

} // namespace app
